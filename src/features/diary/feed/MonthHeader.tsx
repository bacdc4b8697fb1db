import { useMemo } from 'react';
import { useTranslation } from 'react-i18next';
import { StyleSheet, Text, View } from 'react-native';
import { formatMonthYear } from '@/shared/dateFormat';
import { formatTotalDuration } from '@/shared/durations';
import { formatNumber } from '@/shared/formatNumber';
import { useSeenState } from '@/ui/hooks/useSeenState';
import { makeStyles } from '@/ui/theme/makeStyles';
import { spacing, typography } from '@/ui/theme/tokens';
import { type FeedMonth, monthSums } from './feedItems';

export function MonthHeader({ month, entries }: FeedMonth) {
  const { t } = useTranslation();
  const styles = useStyles();
  const activities = useSeenState((state) => state.diaryActivities);
  const {
    totalKm,
    totalMinutes,
    sessionCount: count,
  } = useMemo(() => monthSums(entries, activities), [entries, activities]);
  const sums = [
    totalKm > 0 && `${formatNumber(totalKm, 1)} km`,
    totalMinutes > 0 && formatTotalDuration(totalMinutes),
    count > 0 && `${count} ${t('diary.stats.sessionsCount', { count })}`,
  ].filter(Boolean);
  return (
    <View style={styles.header}>
      <Text role="heading" aria-level={2} style={styles.title}>
        {formatMonthYear(`${month}-01`)}
      </Text>
      {sums.length > 0 && <Text style={styles.sums}>{sums.join(' · ')}</Text>}
    </View>
  );
}

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    header: {
      flexDirection: 'row',
      flexWrap: 'wrap',
      alignItems: 'baseline',
      justifyContent: 'space-between',
      columnGap: spacing.md,
      rowGap: 2,
      paddingTop: spacing.sm,
      paddingBottom: 12,
    },
    title: {
      ...typography.caption,
      fontWeight: typography.weights.bold,
      textTransform: 'uppercase',
      color: colors.text,
    },
    sums: { ...typography.caption, color: colors.textSecondary },
  }),
);
