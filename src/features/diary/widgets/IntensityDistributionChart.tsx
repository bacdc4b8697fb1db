import IconAlertCircle from '@tabler/icons-react-native/IconAlertCircle';
import IconCircleCheck from '@tabler/icons-react-native/IconCircleCheck';
import { useMemo } from 'react';
import { useTranslation } from 'react-i18next';
import { StyleSheet, Text, View } from 'react-native';
import { formatPercent } from '@/shared/formatNumber';
import { StatsCard } from '@/ui/components/StatsCard';
import { makeStyles } from '@/ui/theme/makeStyles';
import { useColors } from '@/ui/theme/ThemeProvider';
import { borderRadius, spacing, typography } from '@/ui/theme/tokens';
import type { DiaryActivity } from '../model/diaryActivity';
import { intensityDistribution } from './intensityDistribution';

const efforts = [
  { effort: 'easy', text: 'diary.stats.intensityEasy', range: '1-4', color: '#22C55E' },
  { effort: 'moderate', text: 'diary.stats.intensityModerate', range: '5-7', color: '#F59E0B' },
  { effort: 'hard', text: 'diary.stats.intensityHard', range: '8-10', color: '#EF4444' },
] as const;
/** Percent, from which on a segment has room for its share. */
const LABELLED = 15;

/** How the time is split over easy and hard training; four fifths should be easy. */
export function IntensityDistributionChart(props: { activities: readonly DiaryActivity[] }) {
  const { activities } = props;
  const { t } = useTranslation();
  const styles = useStyles();
  const colors = useColors();
  const distribution = useMemo(() => intensityDistribution(activities), [activities]);
  if (!distribution) return null;
  const { shares, follows8020Rule, recommendation } = distribution;
  const Icon = follows8020Rule ? IconCircleCheck : IconAlertCircle;
  return (
    <StatsCard
      title={t('diary.stats.intensityDistribution')}
      subtitle={t('diary.stats.intensitySubtitle')}
    >
      <View style={styles.chart}>
        <View style={styles.bar}>
          {efforts.map(
            ({ effort, color }) =>
              shares[effort] > 0 && (
                <View
                  key={effort}
                  style={[styles.segment, { flexGrow: shares[effort], backgroundColor: color }]}
                >
                  {shares[effort] >= LABELLED && (
                    <Text style={styles.share}>{formatPercent(shares[effort])}</Text>
                  )}
                </View>
              ),
          )}
        </View>
        <View style={styles.goal} />
        <Text style={styles.goalText}>{formatPercent(80)}</Text>
      </View>
      {efforts.map(({ effort, text, range, color }) => (
        <View key={effort} style={styles.row}>
          <View style={[styles.dot, { backgroundColor: color }]} />
          <Text style={styles.effort}>{`${t(text)} (${range})`}</Text>
          <Text style={styles.figure}>{formatPercent(shares[effort])}</Text>
        </View>
      ))}
      <View
        style={[styles.advice, { backgroundColor: `${efforts[follows8020Rule ? 0 : 1].color}20` }]}
      >
        <Icon size={20} color={follows8020Rule ? colors.success : colors.warning} />
        <Text style={styles.adviceText}>
          {t(`diary.stats.intensityRecommendation.${recommendation}`)}
        </Text>
      </View>
    </StatsCard>
  );
}

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    chart: { paddingTop: 8, paddingBottom: 16 },
    bar: {
      flexDirection: 'row',
      overflow: 'hidden',
      height: 24,
      borderRadius: borderRadius.full,
      backgroundColor: colors.surfaceLight,
    },
    segment: { flexBasis: 0, minWidth: 4, alignItems: 'center', justifyContent: 'center' },
    share: { fontSize: 11, fontWeight: typography.weights.bold, color: '#FFFFFF' },
    goal: {
      position: 'absolute',
      top: 0,
      left: '80%',
      width: 2,
      height: 36,
      marginLeft: -1,
      opacity: 0.4,
      backgroundColor: colors.text,
    },
    goalText: {
      position: 'absolute',
      bottom: 0,
      left: '80%',
      width: 40,
      marginLeft: -20,
      textAlign: 'center',
      fontSize: 10,
      color: colors.textSecondary,
    },
    row: { flexDirection: 'row', alignItems: 'center', gap: spacing.sm },
    dot: { width: 12, height: 12, borderRadius: borderRadius.full },
    effort: { flex: 1, ...typography.caption, color: colors.text },
    figure: { ...typography.caption, fontWeight: typography.weights.semibold, color: colors.text },
    advice: {
      flexDirection: 'row',
      alignItems: 'center',
      gap: spacing.sm,
      padding: 12,
      borderRadius: borderRadius.md,
    },
    adviceText: { flex: 1, ...typography.caption, color: colors.text },
  }),
);
