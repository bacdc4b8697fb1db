import { useTranslation } from 'react-i18next';
import { StyleSheet, Text, View } from 'react-native';
import { rounded } from '@/app/shared/rounded';
import { Figures } from '@/ui/components/Figures';
import { makeStyles } from '@/ui/theme/makeStyles';
import { useColors } from '@/ui/theme/ThemeProvider';
import { borderRadius, spacing, typography } from '@/ui/theme/tokens';
import { formatTimingMs } from '../../model/stats/timing/formatTimingMs';
import type { TimingProgress, WeeklyTiming } from '../../model/stats/timing/timingProgress';
import { TimingBlock } from './TimingBlock';

const trends = {
  improving: { sign: '↑', color: 'success' },
  declining: { sign: '↓', color: 'error' },
  stable: { sign: '↔', color: 'textSecondary' },
} as const;

/** The last 30 days against those before them, and the rhythm of each week. */
export function TimingTrend({ progress }: { progress: TimingProgress }) {
  const { t } = useTranslation();
  const styles = useStyles();
  const colors = useColors();
  const { avgSplitChange, consistencyChange, trend, weeklyData } = progress;
  const { sign, color } = trends[trend];
  const rhythmChange = rounded(consistencyChange);
  return (
    <TimingBlock
      title={t('shootingTiming.progress30Days')}
      badge={
        <Text
          style={[styles.trend, { color: colors[color], backgroundColor: `${colors[color]}20` }]}
        >
          {`${sign} ${t(`shootingTiming.trend.${trend}`)}`}
        </Text>
      }
    >
      <Figures
        figures={[
          {
            // Faster has no sign: its colour tells it.
            value: `${avgSplitChange > 0 ? '+' : ''}${formatTimingMs(Math.abs(avgSplitChange))}`,
            label: t('shootingTiming.splitChange'),
            color: changeColor(avgSplitChange, colors.warning, colors.success),
          },
          {
            value: `${rhythmChange > 0 ? '+' : ''}${rhythmChange}`,
            label: t('shootingTiming.rhythmChange'),
            color: changeColor(rhythmChange, colors.success, colors.error),
          },
        ]}
      />
      <View style={styles.weeks}>
        {weeklyData.map((week) => (
          <Week key={week.week} {...week} />
        ))}
      </View>
    </TimingBlock>
  );
}

function changeColor(change: number, more: string, less: string): string | undefined {
  if (change === 0) return undefined;
  return change > 0 ? more : less;
}

function Week({ week, rhythmScore, sessions }: WeeklyTiming) {
  const styles = useStyles();
  const isShot = sessions > 0;
  return (
    <View
      role="img"
      aria-label={`${week}: ${isShot ? rounded(rhythmScore) : '-'}`}
      style={styles.week}
    >
      <View style={styles.space}>
        <View
          style={[
            styles.bar,
            isShot && styles.shot,
            { height: `${isShot ? Math.min(100, rhythmScore) : 5}%` },
          ]}
        />
      </View>
      <Text style={styles.name}>{week}</Text>
    </View>
  );
}

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    trend: {
      ...typography.small,
      overflow: 'hidden',
      paddingHorizontal: spacing.sm,
      paddingVertical: 3,
      borderRadius: borderRadius.full,
      fontWeight: typography.weights.semibold,
    },
    weeks: { flexDirection: 'row', gap: spacing.sm },
    week: { flex: 1, gap: spacing.xs },
    space: { justifyContent: 'flex-end', height: 60 },
    bar: { minHeight: 4, borderRadius: borderRadius.sm, backgroundColor: colors.surfaceLight },
    shot: { backgroundColor: colors.primary },
    name: { fontSize: 12, textAlign: 'center', color: colors.textSecondary },
  }),
);
