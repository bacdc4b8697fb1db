import IconClock from '@tabler/icons-react-native/IconClock';
import IconFlame from '@tabler/icons-react-native/IconFlame';
import IconMapPin from '@tabler/icons-react-native/IconMapPin';
import IconTrendingUp from '@tabler/icons-react-native/IconTrendingUp';
import { useTranslation } from 'react-i18next';
import { StyleSheet, Text, View } from 'react-native';
import { formatDuration } from '@/shared/durations';
import { formatNumber } from '@/shared/formatNumber';
import { makeStyles } from '@/ui/theme/makeStyles';
import { useColors } from '@/ui/theme/ThemeProvider';
import { borderRadius, spacing, typography } from '@/ui/theme/tokens';
import type { DiaryActivity } from '../model/diaryActivity';
import type { DiaryEntry } from '../model/diaryEntry';
import { sumNumbers } from '../model/sumNumbers';
import { DetailSection } from './DetailSection';
import { DiaryActivityDetailCard } from './DiaryActivityDetailCard';
import { LabelledValues } from './LabelledValues';

/** What was done that day; older entries tell it themselves, in one line. */
export function ActivitiesSection({ entry }: { entry: DiaryEntry }) {
  const { t } = useTranslation();
  const styles = useStyles();
  const { activities = [] } = entry;
  if (activities.length === 0) return <ActivityMetrics entry={entry} />;
  return (
    <View style={styles.section}>
      <Text role="heading" aria-level={2} style={styles.title}>
        {`${t('diary.activities')} (${activities.length})`}
      </Text>
      <Totals activities={activities} />
      {activities.map((activity) => (
        <DiaryActivityDetailCard key={activity.id} activity={activity} />
      ))}
    </View>
  );
}

function Totals({ activities }: { activities: readonly DiaryActivity[] }) {
  const { t } = useTranslation();
  const styles = useStyles();
  const colors = useColors();
  const sumOf = (field: 'distance_km' | 'duration_minutes' | 'elevation_gain_m' | 'calories') =>
    sumNumbers(activities.map((activity) => activity[field]));
  const km = sumOf('distance_km');
  const minutes = sumOf('duration_minutes');
  const climb = sumOf('elevation_gain_m');
  const calories = sumOf('calories');
  const totals = [
    km > 0 && { Icon: IconMapPin, value: formatNumber(Math.round(km * 10) / 10, 1), label: 'km' },
    minutes > 0 && { Icon: IconClock, value: formatDuration(minutes), label: t('diary.duration') },
    climb > 0 && { Icon: IconTrendingUp, value: formatNumber(Math.round(climb)), label: 'm' },
    calories > 0 && { Icon: IconFlame, value: formatNumber(calories), label: 'kcal' },
  ].filter((total) => !!total);
  if (totals.length === 0) return null;
  return (
    <View style={styles.totals}>
      {totals.map(({ Icon, value, label }, index) => (
        <View key={label} style={[styles.total, index > 0 && styles.divided]}>
          <View style={styles.figure}>
            <Icon size={16} color={colors.textAccent} />
            <Text style={styles.value}>{value}</Text>
          </View>
          <Text style={styles.label}>{label}</Text>
        </View>
      ))}
    </View>
  );
}

function ActivityMetrics({ entry }: { entry: DiaryEntry }) {
  const { t } = useTranslation();
  const { activity_type: type, distance_km, duration_minutes, calories } = entry;
  const { heart_rate_avg, heart_rate_max } = entry;
  if (!type && !distance_km && !duration_minutes && !heart_rate_avg) return null;
  const beats = (rate: number) => `${rate} ${t('diary.bpm')}`;
  return (
    <DetailSection title={t('diary.activityMetrics')}>
      <LabelledValues
        values={[
          !!type && {
            label: t('diary.activityType'),
            value: t(`diary.activityTypes.${type}`, { defaultValue: type }),
          },
          !!distance_km && { label: t('diary.distance'), value: `${formatNumber(distance_km)} km` },
          !!duration_minutes && {
            label: t('diary.duration'),
            value: formatDuration(duration_minutes),
          },
          !!heart_rate_avg && { label: t('diary.heartRateAvg'), value: beats(heart_rate_avg) },
          !!heart_rate_max && { label: t('diary.heartRateMax'), value: beats(heart_rate_max) },
          !!calories && {
            label: t('diary.calories'),
            value: `${formatNumber(calories)} ${t('diary.kcal')}`,
          },
        ]}
      />
    </DetailSection>
  );
}

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    section: { gap: spacing.sm },
    title: { ...typography.body, fontWeight: typography.weights.semibold, color: colors.text },
    totals: {
      flexDirection: 'row',
      flexWrap: 'wrap',
      rowGap: spacing.sm,
      paddingVertical: spacing.md,
      borderRadius: borderRadius.lg,
      backgroundColor: colors.surface,
    },
    total: { flexGrow: 1, alignItems: 'center', paddingHorizontal: spacing.sm },
    divided: { borderLeftWidth: 1, borderLeftColor: colors.surfaceLight },
    figure: { flexDirection: 'row', alignItems: 'center', gap: spacing.xs },
    value: { ...typography.body, fontWeight: typography.weights.bold, color: colors.text },
    // As written: no unit is in capitals.
    label: { ...typography.small, color: colors.textSecondary },
  }),
);
