import type { TFunction } from 'i18next';
import { useTranslation } from 'react-i18next';
import { StyleSheet, Text, View } from 'react-native';
import { finishTimeMsToString } from '@/shared/durations';
import { makeStyles } from '@/ui/theme/makeStyles';
import { borderRadius, spacing, typography } from '@/ui/theme/tokens';
import type { EventAthlete } from '../model/eventAthlete';
import { formatStartClock } from '../model/startClock';

/** The same in words. */
export function describeEntry(t: TFunction, entry: EventAthlete, sessionCount: number): string[] {
  const { rank, bib_number, start_time, finish_time_ms, is_finished } = entry;
  return [
    bib_number,
    rank != null && `${t('events.rank')} ${rank}`,
    start_time && t('events.startTimeShort', { time: formatStartClock(start_time) }),
    finish_time_ms != null && finishTimeMsToString(finish_time_ms),
    sessionCount > 0 && t('athletes.shootingCount', { count: sessionCount }),
    is_finished && t('events.finished'),
  ].filter((fact) => !!fact) as string[];
}

/** What is known of an entry, in one line that wraps. */
export function EntryFacts(props: { entry?: EventAthlete; sessionCount: number }) {
  const { sessionCount } = props;
  const { rank, bib_number, start_time, finish_time_ms, is_finished } = props.entry ?? {};
  const { t } = useTranslation();
  const styles = useStyles();
  return (
    <View style={styles.facts}>
      {rank != null && <RankBadge rank={rank} />}
      <BibBadge bib={bib_number} />
      {start_time ? (
        <Text style={styles.fact}>
          {t('events.startTimeShort', { time: formatStartClock(start_time) })}
        </Text>
      ) : null}
      {finish_time_ms != null && (
        <Text style={[styles.fact, styles.finish]}>{finishTimeMsToString(finish_time_ms)}</Text>
      )}
      {sessionCount > 0 && (
        <Text style={styles.fact}>{t('athletes.shootingCount', { count: sessionCount })}</Text>
      )}
      {is_finished && <Text style={styles.finished}>{`✓ ${t('events.finished')}`}</Text>}
    </View>
  );
}

export function BibBadge({ bib }: { bib: string | null | undefined }) {
  const styles = useStyles();
  return bib ? <Text style={[styles.badge, styles.bib]}>{bib}</Text> : null;
}

/** "3."; the first three stand out. */
export function RankBadge({ rank }: { rank: number | null | undefined }) {
  const { t } = useTranslation();
  const styles = useStyles();
  return (
    <Text
      aria-label={rank == null ? undefined : `${t('events.rank')} ${rank}`}
      style={[styles.badge, rank != null && rank <= 3 && styles.podium]}
    >
      {rank == null ? '–' : `${rank}.`}
    </Text>
  );
}

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    facts: {
      flexDirection: 'row',
      flexWrap: 'wrap',
      alignItems: 'center',
      columnGap: spacing.sm,
      rowGap: 4,
    },
    badge: {
      flexShrink: 0,
      overflow: 'hidden',
      minWidth: 28,
      paddingHorizontal: 6,
      paddingVertical: 2,
      borderRadius: borderRadius.sm,
      textAlign: 'center',
      fontSize: 13,
      fontWeight: typography.weights.bold,
      fontVariant: ['tabular-nums'],
      color: colors.text,
      backgroundColor: colors.surfaceLight,
    },
    bib: { color: colors.textDark, backgroundColor: colors.primary },
    podium: { color: colors.textDark, backgroundColor: colors.warning },
    fact: { fontSize: 13, fontVariant: ['tabular-nums'], color: colors.textSecondary },
    finish: { fontWeight: typography.weights.semibold, color: colors.text },
    finished: { fontSize: 13, fontWeight: typography.weights.semibold, color: colors.textSuccess },
  }),
);
