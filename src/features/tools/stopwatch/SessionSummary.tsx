import { useTranslation } from 'react-i18next';
import { StyleSheet, Text, View } from 'react-native';
import { makeStyles } from '@/ui/theme/makeStyles';
import { borderRadius, spacing, typography } from '@/ui/theme/tokens';
import type { Stopwatch } from './model/stopwatch';
import { useElapsed } from './useStopwatch';

interface Props {
  stopwatch: Stopwatch;
  formatTime: (milliseconds: number) => string;
  lapsLabel: string;
}

/** What is about to be passed on; the time runs on with the stopwatch. */
export function SessionSummary({ stopwatch, formatTime, lapsLabel }: Props) {
  const { t } = useTranslation();
  const styles = useStyles();
  const elapsedMs = useElapsed(stopwatch);
  const rows = [
    { label: t('stopwatch.total'), value: formatTime(elapsedMs) },
    { label: lapsLabel, value: stopwatch.getState().laps.length },
  ];
  return (
    <View style={styles.box}>
      {rows.map(({ label, value }) => (
        <View key={label} style={styles.row}>
          <Text style={styles.label}>{t('common.labelled', { label, value: '' }).trim()}</Text>
          <Text style={styles.value}>{value}</Text>
        </View>
      ))}
    </View>
  );
}

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    box: {
      gap: spacing.sm,
      marginBottom: spacing.lg,
      padding: spacing.md,
      borderRadius: borderRadius.md,
      backgroundColor: colors.surfaceLight,
    },
    row: { flexDirection: 'row', justifyContent: 'space-between' },
    label: { ...typography.body, color: colors.text },
    value: {
      ...typography.body,
      fontWeight: typography.weights.semibold,
      fontVariant: ['tabular-nums'],
      color: colors.text,
    },
  }),
);
