import { useMemo } from 'react';
import { useTranslation } from 'react-i18next';
import { ScrollView, StyleSheet, Text, View } from 'react-native';
import { rowsBy } from '@/data/rows';
import { useSeenState } from '@/ui/hooks/useSeenState';
import { makeStyles } from '@/ui/theme/makeStyles';
import { spacing, typography } from '@/ui/theme/tokens';
import type { ZeroingGroup } from '../model/zeroingBoard';
import { useBoardAthletes } from './useBoardAthletes';
import { ZeroingCell } from './ZeroingCell';
import { type ZeroingTile, zeroingTiles } from './zeroingTiles';

interface Props {
  board: ZeroingGroup;
  onPress: (tile: ZeroingTile) => void;
  /** Left out for whoever may only look. */
  onAssign?: (tile: ZeroingTile) => void;
}

/** The range from above: a row for each wave, and a tile for each target. */
export function ZeroingGrid({ board, onPress, onAssign }: Props) {
  const { t } = useTranslation();
  const styles = useStyles();
  const cells = useSeenState((state) => rowsBy(state.zeroingCells, 'zeroing_group_id', board.id));
  const shootingSessions = useSeenState((state) => state.shootingSessions);
  const shots = useSeenState((state) => state.shots);
  const { athletes, bibs } = useBoardAthletes(board.event_id);
  const waves = useMemo(
    () => zeroingTiles(board, { cells, athletes, shootingSessions, shots }),
    [board, cells, athletes, shootingSessions, shots],
  );
  const columns = waves[0]!.length;
  const width = columns * TILE_WIDTH + (columns - 1) * GAP;
  return (
    <ScrollView horizontal contentContainerStyle={[styles.board, { width }]}>
      {waves.map((wave, row) => (
        <View key={row} style={styles.wave}>
          {waves.length > 1 && (
            <Text style={styles.label}>{`${t('zeroing.wave')} ${row + 1}`}</Text>
          )}
          <View style={styles.tiles}>
            {wave.map((tile) => (
              <ZeroingCell
                key={tile.column}
                tile={tile}
                wave={waves.length > 1 ? row + 1 : undefined}
                bibs={bibs}
                onPress={onPress}
                onAssign={onAssign}
              />
            ))}
          </View>
        </View>
      ))}
    </ScrollView>
  );
}

/** At least: names must be readable, and gloves must hit. */
const TILE_WIDTH = 112;
const GAP = spacing.sm;

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    // Wider where there is room.
    board: { flexDirection: 'column', gap: spacing.md, minWidth: '100%' },
    wave: { gap: spacing.xs },
    label: { ...typography.caption, color: colors.textSecondary },
    tiles: { flexDirection: 'row', gap: GAP },
  }),
);
