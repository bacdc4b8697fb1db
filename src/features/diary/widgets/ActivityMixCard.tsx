import { useTranslation } from 'react-i18next';
import { StyleSheet, Text, View } from 'react-native';
import { formatTotalDuration } from '@/shared/durations';
import { formatPercent } from '@/shared/formatNumber';
import { StatsCard } from '@/ui/components/StatsCard';
import { makeStyles } from '@/ui/theme/makeStyles';
import { useColors } from '@/ui/theme/ThemeProvider';
import { borderRadius, type Palette, spacing, typography } from '@/ui/theme/tokens';
import type { ActivityType } from '../model/diaryActivity';
import { oneDecimal } from './ChangeIndicator';
import { activityMix, type WeekSummary } from './weekSummary';

/** Apart from those of the icons: here they lie side by side as bars. */
const mixColors = (colors: Palette): Record<ActivityType, string> => ({
  running: '#00BCD4',
  skiing: '#2196F3',
  cycling: '#4CAF50',
  shooting: colors.textAccent,
  strength: '#FF5722',
  swimming: '#03A9F4',
  walking: '#8BC34A',
  scooter: '#9C27B0',
  roller_skiing: '#00BCD4',
  rest: colors.textSecondary,
  other: '#9E9E9E',
});

/** How a week was split over the kinds of training; nothing for a week without any. */
export function ActivityMixCard({ summary }: { summary: WeekSummary | null }) {
  const { t } = useTranslation();
  const styles = useStyles();
  const colors = mixColors(useColors());
  const shares = activityMix(summary);
  if (shares.length === 0) return null;
  return (
    <StatsCard title={t('diary.activityMix')}>
      {shares.map(({ type, duration, distance, durationShare, distanceShare }) => (
        <View key={type} style={styles.activity}>
          <View style={styles.header}>
            <View style={[styles.dot, { backgroundColor: colors[type] }]} />
            <Text style={styles.name}>{t(`diary.activityTypes.${type}`)}</Text>
          </View>
          {duration > 0 && (
            <Share
              label={t('diary.duration')}
              amount={formatTotalDuration(duration)}
              percent={durationShare}
              color={colors[type]}
            />
          )}
          {distance > 0 && (
            <Share
              label={t('diary.distance')}
              amount={`${oneDecimal(distance)} km`}
              percent={distanceShare}
              color={`${colors[type]}80`}
            />
          )}
        </View>
      ))}
    </StatsCard>
  );
}

function Share(props: { label: string; amount: string; percent: number; color: string }) {
  const { label, amount, percent, color } = props;
  const styles = useStyles();
  return (
    <View>
      <View style={styles.header}>
        <Text style={styles.label}>{label}</Text>
        <Text style={styles.amount}>{amount}</Text>
        <Text style={styles.percent}>{formatPercent(Math.round(percent))}</Text>
      </View>
      <View style={styles.track}>
        <View style={[styles.part, { width: `${percent}%`, backgroundColor: color }]} />
      </View>
    </View>
  );
}

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    activity: { gap: 6 },
    header: { flexDirection: 'row', alignItems: 'center', gap: spacing.sm },
    dot: { width: 10, height: 10, borderRadius: borderRadius.full },
    name: { ...typography.caption, fontWeight: typography.weights.semibold, color: colors.text },
    label: { flex: 1, ...typography.small, color: colors.textSecondary },
    amount: { ...typography.small, color: colors.text },
    percent: { ...typography.small, width: 36, textAlign: 'right', color: colors.textSecondary },
    track: {
      overflow: 'hidden',
      height: 6,
      borderRadius: borderRadius.full,
      backgroundColor: colors.surfaceLight,
    },
    part: { height: '100%' },
  }),
);
