import { memo, useMemo } from 'react';
import { ScrollView, StyleSheet, Text, View } from 'react-native';
import type { Athlete } from '@/features/athletes/model/athlete';
import { athleteInitials, athleteName } from '@/features/athletes/model/athleteName';
import { bibsOf, type EventAthlete } from '@/features/events/model/eventAthlete';
import {
  wavesOfBoard,
  type ZeroingCell,
  type ZeroingGroup,
} from '@/features/events/model/zeroingBoard';
import { Pressable } from '@/ui/components/Pressable';
import { spokenChoice } from '@/ui/spokenChoice';
import { borderRadius, darkColors as colors, spacing, typography } from '@/ui/theme/tokens';

/** The athlete who is recorded, and the place on the range where the coach stands. */
export interface CurrentLane {
  currentAthleteId?: string | null;
  currentRow?: number;
  currentColumn?: number;
}

interface Props extends CurrentLane {
  group: ZeroingGroup;
  /** Of this board. */
  cells: readonly ZeroingCell[];
  /** Others on the board are not shown. */
  athletes: readonly Athlete[];
  eventAthletes?: readonly EventAthlete[];
  eventId: string;
  collapsed: boolean;
  onToggleCollapse: () => void;
  onCellPress: (athleteId: string, row: number, column: number) => void;
  compact?: boolean;
}

const noEntries: readonly EventAthlete[] = [];

/** One board of the zeroing range. */
export const MiniZeroingGrid = memo(function MiniZeroingGrid(props: Props) {
  const { group, cells, athletes, eventAthletes = noEntries, eventId, collapsed, compact } = props;
  const shown = useMemo(
    () => shownAthletes(athletes, eventAthletes, eventId),
    [athletes, eventAthletes, eventId],
  );
  const waves = useMemo(() => wavesOfBoard(group, cells), [group, cells]);
  const name = group.name.trim() || `${waves.length} × ${waves[0]!.length}`;
  return (
    <View>
      <Pressable
        testID={`mini-zeroing-header-${group.id}`}
        role="button"
        aria-label={name}
        aria-expanded={!collapsed}
        onPress={props.onToggleCollapse}
        style={styles.header}
      >
        <Text numberOfLines={1} style={styles.name}>
          {`${name} ${collapsed ? '▸' : '▾'}`}
        </Text>
      </Pressable>
      {!collapsed && (
        <ScrollView
          horizontal
          showsHorizontalScrollIndicator={false}
          testID={`mini-zeroing-grid-${group.id}`}
        >
          <View style={styles.rows}>
            {waves.map((wave, row) => (
              <View key={row} testID={`mini-zeroing-row-${row}`} style={styles.row}>
                {wave.map(({ column, athleteIds }) => (
                  <Cell
                    key={column}
                    athletes={athleteIds.flatMap((id) => shown.get(id) ?? [])}
                    isCurrentPlace={row === props.currentRow && column === props.currentColumn}
                    currentAthleteId={props.currentAthleteId}
                    compact={compact}
                    onPress={(id) => props.onCellPress(id, row, column)}
                  />
                ))}
              </View>
            ))}
          </View>
        </ScrollView>
      )}
    </View>
  );
});

interface ShownAthlete {
  id: string;
  name: string;
  /** The bib, or the initials of whoever has none. */
  label: string;
}

function shownAthletes(
  athletes: readonly Athlete[],
  entries: readonly EventAthlete[],
  eventId: string,
): Map<string, ShownAthlete> {
  const bibs = bibsOf(entries.filter((entry) => String(entry.event_id) === String(eventId)));
  return new Map(
    athletes.map((athlete) => {
      const label = bibs.get(athlete.id) ?? (athleteInitials(athlete).toUpperCase() || '?');
      return [athlete.id, { id: athlete.id, name: athleteName(athlete), label }];
    }),
  );
}

interface CellProps {
  athletes: readonly ShownAthlete[];
  isCurrentPlace: boolean;
  currentAthleteId?: string | null;
  compact?: boolean;
  onPress: (athleteId: string) => void;
}

function Cell({ athletes, isCurrentPlace, currentAthleteId, compact, onPress }: CellProps) {
  const [first, second] = athletes;
  const size = compact ? styles.compactCell : styles.cell;
  if (!first) {
    return (
      <View style={[styles.face, size]}>
        <View style={styles.dot} />
      </View>
    );
  }
  const isOfAthlete = athletes.some(({ id }) => id === currentAthleteId);
  const face = [
    styles.face,
    size,
    styles.taken,
    isCurrentPlace ? styles.currentPlace : isOfAthlete && styles.ofAthlete,
  ];
  const text = compact ? styles.compactText : styles.text;
  if (second) {
    return (
      <View style={face}>
        <Text style={[text, styles.count]}>{athletes.length}</Text>
      </View>
    );
  }
  return (
    <Pressable
      {...spokenChoice(isOfAthlete)}
      aria-label={`${first.label}, ${first.name}`}
      onPress={() => onPress(first.id)}
      style={face}
    >
      <Text
        numberOfLines={1}
        style={[text, isCurrentPlace ? styles.onCurrentPlace : isOfAthlete && styles.accent]}
      >
        {first.label}
      </Text>
    </Pressable>
  );
}

// Dark in both palettes, since it lies over the target.
const styles = StyleSheet.create({
  header: { justifyContent: 'center', minHeight: 36 },
  name: { ...typography.label, color: colors.textSecondary },
  rows: { gap: 2 },
  row: { flexDirection: 'row', gap: 2 },
  face: {
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: borderRadius.sm,
    backgroundColor: colors.background,
  },
  cell: { width: 36, height: 36 },
  compactCell: { width: 28, height: 28 },
  dot: {
    width: spacing.xs,
    height: spacing.xs,
    borderRadius: borderRadius.full,
    backgroundColor: colors.surfaceLight,
  },
  taken: { backgroundColor: colors.surfaceLight },
  currentPlace: { backgroundColor: colors.primary },
  ofAthlete: {
    borderWidth: 1,
    borderColor: colors.primary,
    backgroundColor: 'rgba(206,255,0,0.15)',
  },
  text: { fontSize: 10, fontWeight: typography.weights.bold, color: colors.text },
  compactText: { fontSize: 9, fontWeight: typography.weights.bold, color: colors.text },
  count: { color: colors.textSecondary },
  onCurrentPlace: { color: colors.textDark },
  accent: { color: colors.primary },
});
