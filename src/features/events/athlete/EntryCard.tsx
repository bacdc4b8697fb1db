import { useTranslation } from 'react-i18next';
import { StyleSheet, Text, View } from 'react-native';
import { AthleteAvatar } from '@/features/athletes/components/AthleteAvatar';
import type { Athlete } from '@/features/athletes/model/athlete';
import { accuracyText } from '@/features/shooting/accuracyText';
import { finishTimeMsToString } from '@/shared/durations';
import { Card } from '@/ui/components/Card';
import { useResponsive } from '@/ui/responsive';
import { makeStyles } from '@/ui/theme/makeStyles';
import { spacing, typography } from '@/ui/theme/tokens';
import { PlainFigures } from '../detail/PlainFigures';
import type { EventAthlete } from '../model/eventAthlete';
import { formatStartClock } from '../model/startClock';
import { type ShotSession, sumOf } from './athleteShooting';

interface Props {
  athlete: Athlete;
  entry?: EventAthlete;
  sessions: readonly ShotSession[];
}

/** What is noted of the athlete at the event, and how it went at the range. */
export function EntryCard({ athlete, entry, sessions }: Props) {
  const { t } = useTranslation();
  const styles = useStyles();
  const { isTablet } = useResponsive();
  const { rank, finish_time_ms, notes } = entry ?? {};
  const { hits, shots } = sumOf(sessions);
  const results = [
    [t('events.bibNumber'), entry?.bib_number ? `#${entry.bib_number}` : '-'],
    [t('events.startTime'), formatStartClock(entry?.start_time)],
    [t('events.rank'), rank == null ? '' : `${rank}.`],
    [t('events.finishTime'), finishTimeMsToString(finish_time_ms)],
  ].filter(([, value]) => value) as [string, string][];
  return (
    <Card isWide>
      <View style={styles.top}>
        <AthleteAvatar athlete={athlete} size={isTablet ? 72 : 56} iconSize="md" />
        <View style={styles.results}>
          {results.map(([label, value]) => (
            <View key={label}>
              <Text style={styles.label}>{label}</Text>
              <Text style={styles.value}>{value}</Text>
            </View>
          ))}
        </View>
      </View>
      <PlainFigures
        figures={[
          [t('shooting.shootings', { count: sessions.length }), sessions.length],
          [t('shooting.misses'), `${shots - hits}/${shots}`],
          [t('events.accuracy'), accuracyText({ hits, shots })],
        ]}
      />
      {notes ? (
        <View>
          <Text style={styles.label}>{t('events.notes')}</Text>
          <Text style={styles.notes}>{notes}</Text>
        </View>
      ) : null}
    </Card>
  );
}

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    top: { flexDirection: 'row', alignItems: 'center', gap: spacing.md },
    results: { flex: 1, flexDirection: 'row', flexWrap: 'wrap', columnGap: spacing.lg, rowGap: 4 },
    label: { fontSize: 12, color: colors.textSecondary },
    value: {
      ...typography.body,
      fontWeight: typography.weights.bold,
      fontVariant: ['tabular-nums'],
      color: colors.text,
    },
    notes: { ...typography.body, color: colors.text },
  }),
);
