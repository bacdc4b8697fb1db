import { useTranslation } from 'react-i18next';
import { StyleSheet, Text, View } from 'react-native';
import type { Athlete } from '@/features/athletes/model/athlete';
import { athleteName } from '@/features/athletes/model/athleteName';
import { MiniTarget } from '@/features/shooting/components/MiniTarget';
import { Pressable } from '@/ui/components/Pressable';
import { haptics } from '@/ui/haptics';
import { EditIcon } from '@/ui/icons/actionIcons';
import { makeStyles } from '@/ui/theme/makeStyles';
import { useColors } from '@/ui/theme/ThemeProvider';
import { borderRadius, spacing, typography } from '@/ui/theme/tokens';
import { BibBadge } from '../detail/EntryFacts';
import type { ZeroingTile } from './zeroingTiles';

interface Props {
  tile: ZeroingTile;
  /** From 1; left out on a board of a single one. */
  wave?: number;
  bibs: ReadonlyMap<string, string>;
  onPress: (tile: ZeroingTile) => void;
  onAssign?: (tile: ZeroingTile) => void;
}

/** One target in one wave: who shoots there, and where their last shots fell. */
export function ZeroingCell({ tile, wave, bibs, onPress, onAssign }: Props) {
  const { t } = useTranslation();
  const styles = useStyles();
  const colors = useColors();
  const { athletes } = tile;
  const isEmpty = athletes.length === 0;
  const target = t('zeroing.cellLabel', { column: tile.column + 1 });
  const place = wave ? `${t('zeroing.wave')} ${wave}, ${target}` : target;
  const assign = onAssign && (() => onAssign(tile));
  // Whoever may only look is not asked to do it.
  const invitation = assign && t('zeroing.tap');
  const names = isEmpty
    ? (invitation ?? t('events.noAthletesAssigned'))
    : athletes.map(athleteName).join(', ');
  return (
    <View style={[styles.tile, isEmpty && styles.empty, !onAssign && styles.readOnly]}>
      <Pressable
        role="button"
        aria-label={`${place}, ${names}`}
        disabled={isEmpty && !onAssign}
        delayLongPress={500}
        onPress={() => {
          haptics.light();
          onPress(tile);
        }}
        onLongPress={assign}
        style={({ pressed }) => [styles.body, pressed && styles.pressed]}
      >
        <Text style={styles.number}>{tile.column + 1}</Text>
        <MiniTarget shots={tile.lastShots} />
        {isEmpty && invitation && <Text style={styles.hint}>{invitation}</Text>}
        {athletes.slice(0, 2).map((athlete) => (
          <View key={athlete.id} style={styles.athlete}>
            <BibBadge bib={bibs.get(athlete.id)} />
            <Text numberOfLines={1} style={styles.name}>
              {shortName(athlete)}
            </Text>
          </View>
        ))}
        {athletes.length > 2 && <Text style={styles.hint}>{`+${athletes.length - 2}`}</Text>}
      </Pressable>
      {assign && !isEmpty && (
        <Pressable
          role="button"
          aria-label={`${t('zeroing.assignAthletes')}: ${place}`}
          onPress={assign}
          style={styles.assign}
        >
          <EditIcon size={16} color={colors.textSecondary} />
        </Pressable>
      )}
    </View>
  );
}

/** "Anna K."; guests have no last name. */
const shortName = ({ firstname, lastname }: Athlete) =>
  lastname ? `${firstname} ${lastname.charAt(0)}.` : firstname;

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    tile: {
      flex: 1,
      minHeight: 132,
      borderRadius: borderRadius.md,
      borderWidth: 1.5,
      borderColor: colors.border,
      backgroundColor: colors.background,
    },
    empty: { borderStyle: 'dashed', borderColor: `${colors.textSecondary}80` },
    readOnly: { opacity: 0.8 },
    body: {
      flex: 1,
      alignItems: 'center',
      gap: 2,
      paddingHorizontal: spacing.xs,
      paddingVertical: spacing.sm,
      borderRadius: borderRadius.md,
    },
    pressed: { opacity: 0.6 },
    number: {
      alignSelf: 'flex-start',
      marginLeft: spacing.xs,
      ...typography.caption,
      fontWeight: typography.weights.bold,
      color: colors.text,
    },
    hint: { fontSize: 12, textAlign: 'center', color: colors.textSecondary },
    athlete: { flexDirection: 'row', alignItems: 'center', gap: 4, maxWidth: '100%' },
    name: { flexShrink: 1, fontSize: 13, color: colors.text },
    assign: {
      position: 'absolute',
      top: 0,
      right: 0,
      alignItems: 'flex-end',
      width: 44,
      height: 44,
      padding: spacing.sm,
    },
  }),
);
