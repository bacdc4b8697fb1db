import { useTranslation } from 'react-i18next';
import { StyleSheet, Text } from 'react-native';
import type { PeriodStats } from '@/features/trainingload/model/periodStats';
import { formatTotalDuration } from '@/shared/durations';
import { formatNumber, formatPercent } from '@/shared/formatNumber';
import { rounded } from '@/shared/rounded';
import { ShareBar } from '@/ui/charts/ShareBar';
import { StatsCard } from '@/ui/components/StatsCard';
import { makeStyles } from '@/ui/theme/makeStyles';
import { spacing, typography } from '@/ui/theme/tokens';
import { ActivityTypeBadge } from '../../icons/ActivityTypeIcon';
import { activityTypeColors } from '../../icons/typeColors';
import { ALL_ACTIVITY_TYPES } from '../../model/diaryActivity';
import { sumNumbers } from '../../model/sumNumbers';
import { formatStatsDistance } from '../figures';
import { FigureRow, FigureRows } from './FigureRow';

/** In percent; what is less can't be seen. */
const MIN_DRAWN = 2;

/** How the training time splits over the types of activities. */
export function ActivityBreakdown({ stats }: { stats: PeriodStats }) {
  const { t } = useTranslation();
  const styles = useStyles();
  const done = ALL_ACTIVITY_TYPES.map((type) => ({ type, ...stats.activityBreakdown[type] }))
    .filter(({ count }) => count > 0)
    .sort((a, b) => b.duration - a.duration);
  const total = sumNumbers(done.map(({ duration }) => duration));
  const shares = done.map(({ type, duration }) => ({
    key: type,
    share: total > 0 ? (100 * duration) / total : 0,
    color: activityTypeColors[type],
  }));
  return (
    <StatsCard title={t('diary.stats.activityBreakdown')}>
      {done.length === 0 ? (
        <Text style={styles.nothing}>{t('diary.stats.noActivitiesRecorded')}</Text>
      ) : (
        <ShareBar height={14} parts={shares.filter(({ share }) => share >= MIN_DRAWN)} />
      )}
      <FigureRows>
        {done.map(({ type, count, duration, distance, intensitySum, intensityCount }, index) => (
          <FigureRow
            key={type}
            badge={<ActivityTypeBadge type={type} />}
            name={t(`diary.activityTypes.${type}`)}
            detail={[
              `${count}×`,
              intensitySum > 0 &&
                `RPE ${formatNumber(rounded(intensitySum / intensityCount, 10), 1)}`,
            ]
              .filter(Boolean)
              .join(' • ')}
            figures={[
              {
                value: formatTotalDuration(duration),
                notes: [distance > 0 && `${formatStatsDistance(distance)} km`],
              },
              { value: formatPercent(rounded(shares[index]!.share)) },
            ]}
          />
        ))}
      </FigureRows>
    </StatsCard>
  );
}

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    nothing: {
      ...typography.caption,
      paddingVertical: spacing.md,
      textAlign: 'center',
      color: colors.textSecondary,
    },
  }),
);
