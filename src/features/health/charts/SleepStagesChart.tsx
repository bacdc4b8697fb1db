import { useTranslation } from 'react-i18next';
import { StyleSheet, Text, View } from 'react-native';
import { formatTotalDuration } from '@/shared/durations';
import { formatPercent } from '@/shared/formatNumber';
import { rounded } from '@/shared/rounded';
import { ChartLegend } from '@/ui/charts/ChartLegend';
import { ShareBar } from '@/ui/charts/ShareBar';
import { useResponsive } from '@/ui/responsive';
import { makeStyles } from '@/ui/theme/makeStyles';
import { spacing, typography } from '@/ui/theme/tokens';
import type { DailySleep } from '../model/dailySleep';
import { nightStages } from '../model/sleepStatistics';
import { useSleepStages } from './useSleepStages';

/** How one night was split; nothing where it wasn't measured. */
export function SleepStagesChart({ sleep }: { sleep: DailySleep }) {
  const { t } = useTranslation();
  const { isTablet } = useResponsive();
  const styles = useStyles();
  const stages = useSleepStages();
  const night = nightStages(sleep);
  if (!night) return null;
  const parts = stages
    .map((stage) => ({ ...stage, minutes: night.minutes[stage.stage] }))
    .filter(({ minutes }) => minutes > 0);
  return (
    <View style={styles.block}>
      <Text role="heading" aria-level={2} style={styles.title}>
        {t('health.sleep.stages.title')}
      </Text>
      <ShareBar
        height={isTablet ? 16 : 12}
        parts={parts.map(({ stage, minutes, color }) => ({ key: stage, share: minutes, color }))}
      />
      <ChartLegend
        items={parts.map(({ name, minutes, color }) => ({
          color,
          text: `${name} ${formatTotalDuration(minutes)} (${formatPercent(rounded((minutes / night.total) * 100))})`,
        }))}
      />
    </View>
  );
}

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    block: { gap: spacing.sm },
    title: {
      ...typography.caption,
      fontWeight: typography.weights.semibold,
      color: colors.text,
    },
  }),
);
