import { useMemo } from 'react';
import { useTranslation } from 'react-i18next';
import { StyleSheet, Text, View } from 'react-native';
import { formatLapDelta, formatLapDuration } from '@/shared/durations';
import { makeStyles } from '@/ui/theme/makeStyles';
import { useColors } from '@/ui/theme/ThemeProvider';
import { typography } from '@/ui/theme/tokens';
import { type DiaryLap, type DiaryLapStats, diaryLapStats } from '../model/diaryLap';

interface Props {
  /** As they were stored. */
  laps: unknown;
  maxRows?: number;
}

/** The laps of an activity; nothing without any. The figures count those that are not drawn, too. */
export function LapTable({ laps: raw, maxRows = 30 }: Props) {
  const { t } = useTranslation();
  const styles = useStyles();
  const stats = useMemo(() => diaryLapStats(raw), [raw]);
  if (!stats) return null;
  const { laps, count, totalMs, bestMs, averageMs } = stats;
  const summary = [
    t('diary.lapCount', { count }),
    `${t('stopwatch.total')} ${formatLapDuration(totalMs)}`,
    count > 1 && `${t('stopwatch.best')} ${formatLapDuration(bestMs)}`,
    count > 1 && `${t('stopwatch.average')} ${formatLapDuration(averageMs)}`,
  ];
  const left = count - Math.min(count, maxRows);
  const heads = [
    { text: t('stopwatch.lapNumber'), style: styles.number },
    { text: t('diary.lapTime'), style: styles.time },
    { text: t('diary.lapElapsed'), style: styles.time },
    { text: t('diary.lapVsBest'), style: styles.delta },
  ];
  return (
    <View>
      <Text style={styles.title}>{t('diary.lapTimes')}</Text>
      <Text style={styles.summary}>{summary.filter(Boolean).join(' · ')}</Text>
      <View style={styles.row}>
        {heads.map(({ text, style }, index) => (
          <Text
            // Two columns may have one name.
            key={index}
            numberOfLines={1}
            adjustsFontSizeToFit
            minimumFontScale={0.8}
            style={[styles.head, style]}
          >
            {text}
          </Text>
        ))}
      </View>
      {laps.slice(0, maxRows).map((lap, index) => (
        // Numbers may repeat, and nothing moves.
        <Lap key={index} lap={lap} stats={stats} />
      ))}
      {left > 0 && <Text style={styles.more}>{t('diary.lapsMore', { count: left })}</Text>}
    </View>
  );
}

function Lap({ lap, stats }: { lap: DiaryLap; stats: DiaryLapStats }) {
  const styles = useStyles();
  const colors = useColors();
  const { count, bestMs, bestLapNumber, worstLapNumber } = stats;
  const colorOf = (number: number) => {
    if (count === 1) return colors.text;
    if (number === bestLapNumber) return colors.textSuccess;
    return number === worstLapNumber ? colors.textWarning : colors.text;
  };
  return (
    <View style={styles.lap}>
      <View style={styles.row}>
        <Text style={[styles.quiet, styles.number]}>{lap.lap_number}</Text>
        <Text style={[styles.strong, styles.time, { color: colorOf(lap.lap_number) }]}>
          {formatLapDuration(lap.lap_time_ms)}
        </Text>
        <Text style={[styles.quiet, styles.time]}>{formatLapDuration(lap.total_time_ms)}</Text>
        <Text style={[styles.quiet, styles.delta]}>{formatLapDelta(lap.lap_time_ms - bestMs)}</Text>
      </View>
      {lap.note && <Text style={styles.note}>{lap.note}</Text>}
    </View>
  );
}

const NUMBER_WIDTH = 44;

const useStyles = makeStyles((colors) => {
  const figures = { ...typography.caption, fontVariant: ['tabular-nums'] } as const;
  return StyleSheet.create({
    title: { ...typography.label, color: colors.textSecondary },
    summary: { marginVertical: 6, ...typography.caption, color: colors.text },
    lap: { paddingVertical: 6, borderTopWidth: 1, borderTopColor: colors.surfaceLight },
    row: { flexDirection: 'row', alignItems: 'baseline' },
    number: { width: NUMBER_WIDTH },
    time: { flex: 1, textAlign: 'right' },
    delta: { width: 64, textAlign: 'right' },
    head: { paddingBottom: 4, ...typography.small, color: colors.textSecondary },
    quiet: { ...figures, color: colors.textSecondary },
    strong: { ...figures, fontWeight: typography.weights.semibold },
    note: { marginLeft: NUMBER_WIDTH, ...typography.small, color: colors.textSecondary },
    more: {
      paddingTop: 6,
      textAlign: 'center',
      ...typography.caption,
      color: colors.textSecondary,
    },
  });
});
