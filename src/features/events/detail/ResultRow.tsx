import { memo } from 'react';
import { useTranslation } from 'react-i18next';
import { StyleSheet, Text } from 'react-native';
import type { Athlete } from '@/features/athletes/model/athlete';
import { athleteName } from '@/features/athletes/model/athleteName';
import { finishTimeMsToString } from '@/shared/durations';
import { Pressable } from '@/ui/components/Pressable';
import { useWordRoom } from '@/ui/hooks/useWordRoom';
import { makeStyles } from '@/ui/theme/makeStyles';
import { borderRadius, spacing, typography } from '@/ui/theme/tokens';
import type { EventAthlete } from '../model/eventAthlete';
import { RankBadge } from './EntryFacts';

interface Props {
  athlete?: Athlete;
  entry: EventAthlete;
  /** Ends the card. */
  isLast: boolean;
  onPress: (athleteId: string) => void;
}

export const ResultRow = memo(function ResultRow({ athlete, entry, isLast, onPress }: Props) {
  const { t } = useTranslation();
  const styles = useStyles();
  const nameRoom = useWordRoom(90);
  return (
    <Pressable
      role="button"
      disabled={!athlete}
      onPress={() => onPress(entry.athlete_id)}
      style={[styles.row, isLast && styles.last]}
    >
      <RankBadge rank={entry.rank} />
      <Text numberOfLines={2} style={[styles.name, nameRoom]}>
        {(athlete && athleteName(athlete)) || t('common.unknown')}
      </Text>
      {entry.bib_number ? <Text style={styles.bib}>{`#${entry.bib_number}`}</Text> : null}
      <Text style={styles.time}>{finishTimeMsToString(entry.finish_time_ms) || '–'}</Text>
    </Pressable>
  );
});

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    row: {
      flexDirection: 'row',
      flexWrap: 'wrap',
      alignItems: 'center',
      columnGap: spacing.sm,
      minHeight: 44,
      paddingVertical: spacing.xs,
      paddingHorizontal: spacing.md,
      backgroundColor: colors.surface,
    },
    last: {
      minHeight: 52,
      paddingBottom: spacing.sm,
      borderBottomLeftRadius: borderRadius.lg,
      borderBottomRightRadius: borderRadius.lg,
    },
    name: { flex: 1, ...typography.body, color: colors.text },
    bib: { ...typography.caption, color: colors.textSecondary },
    time: {
      flexShrink: 0,
      minWidth: 64,
      marginLeft: 'auto',
      textAlign: 'right',
      ...typography.body,
      fontWeight: typography.weights.semibold,
      fontVariant: ['tabular-nums'],
      color: colors.text,
    },
  }),
);
