import { useTranslation } from 'react-i18next';
import { StyleSheet, Text, View } from 'react-native';
import { formatTimeOfDay, formatWeekdayDay } from '@/shared/dateFormat';
import { Pressable } from '@/ui/components/Pressable';
import { EditIcon } from '@/ui/icons/actionIcons';
import { makeStyles } from '@/ui/theme/makeStyles';
import { useColors } from '@/ui/theme/ThemeProvider';
import { borderRadius, spacing, typography } from '@/ui/theme/tokens';
import type { DailySleep } from '../model/dailySleep';
import { formatSleepHours } from '../model/formatSleepHours';
import { HealthSourceBadge } from './HealthSourceBadge';
import { StarRating } from './StarRating';

interface Props {
  sleep: DailySleep;
  isToday?: boolean;
  /** Opens the night to be corrected. */
  onPress?: () => void;
  /** In a narrow list: the times stand below the day. */
  compact?: boolean;
}

/** One night in a list. */
export function NightRow({ sleep, isToday = false, onPress, compact = false }: Props) {
  const { t } = useTranslation();
  const styles = useStyles();
  const colors = useColors();
  const { date, sleep_hours, sleep_quality, bedtime, wake_time, source } = sleep;
  const day = isToday ? t('common.today') : formatWeekdayDay(date);
  const hours = `${formatSleepHours(sleep_hours)} h`;
  const times =
    bedtime && wake_time ? `${formatTimeOfDay(bedtime)} → ${formatTimeOfDay(wake_time)}` : '';
  const content = (
    <>
      <View style={compact ? styles.fill : styles.day}>
        <Text style={[styles.text, isToday && styles.today]}>{day}</Text>
        {compact && times !== '' && <Text style={styles.times}>{times}</Text>}
      </View>
      <Text style={[styles.text, styles.hours]}>{hours}</Text>
      <View style={styles.stars}>
        <StarRating size={11} value={sleep_quality} />
      </View>
      {!compact && <Text style={[styles.times, styles.fill]}>{times}</Text>}
      <View style={compact && styles.source}>
        <HealthSourceBadge source={source} iconOnly={compact} />
      </View>
      {onPress && <EditIcon size={16} color={colors.textSecondary} />}
    </>
  );
  if (!onPress) return <View style={styles.row}>{content}</View>;
  const spoken = [
    t('common.labelled', { label: day, value: hours }),
    sleep_quality && `${t('diary.sleepQuality')} ${sleep_quality}/5`,
    times,
  ];
  return (
    <Pressable
      role="button"
      aria-label={spoken.filter(Boolean).join(', ')}
      onPress={onPress}
      style={styles.row}
    >
      {content}
    </Pressable>
  );
}

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    row: {
      flexDirection: 'row',
      alignItems: 'center',
      gap: spacing.sm,
      minHeight: 48,
      borderRadius: borderRadius.md,
    },
    fill: { flex: 1 },
    day: { width: 72 },
    text: { ...typography.caption, color: colors.text },
    today: { fontWeight: typography.weights.bold },
    hours: {
      minWidth: 48,
      textAlign: 'right',
      fontWeight: typography.weights.semibold,
      fontVariant: ['tabular-nums'],
    },
    // As wide as five stars, so that the rows line up; the same with what is imported.
    stars: { width: 60 },
    source: { alignItems: 'center', width: 28 },
    times: { ...typography.small, color: colors.textSecondary },
  }),
);
