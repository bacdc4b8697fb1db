import { memo } from 'react';
import { useTranslation } from 'react-i18next';
import { StyleSheet, Text, View } from 'react-native';
import { formatDateWithWeekday, formatTimeOfDay } from '@/shared/dateFormat';
import { EditIcon } from '@/ui/icons/actionIcons';
import { useResponsive } from '@/ui/responsive';
import { makeStyles } from '@/ui/theme/makeStyles';
import { useColors } from '@/ui/theme/ThemeProvider';
import { spacing, typography } from '@/ui/theme/tokens';
import { HealthSourceBadge } from '../components/HealthSourceBadge';
import { StarRating } from '../components/StarRating';
import type { DailySleep } from '../model/dailySleep';
import { formatSleepHours } from '../model/formatSleepHours';
import { changeOf } from './change';
import { HistoryRow } from './HistoryRow';

interface Props {
  night: DailySleep;
  /** The next older one. */
  older?: DailySleep;
  /** The same function for all rows. */
  onPress?: (night: DailySleep) => void;
}

export const SleepHistoryRow = memo(function SleepHistoryRow({ night, older, onPress }: Props) {
  const { t } = useTranslation();
  const styles = useStyles();
  const colors = useColors();
  const { isTablet } = useResponsive();
  const { date, sleep_quality: quality, bedtime, wake_time, source } = night;
  const day = formatDateWithWeekday(date);
  const hours = `${formatSleepHours(Number(night.sleep_hours))}\u00a0h`;
  const times =
    bedtime && wake_time && `${formatTimeOfDay(bedtime)} → ${formatTimeOfDay(wake_time)}`;
  return (
    <HistoryRow
      spoken={[day, hours, quality ? t('health.sleep.stars', { count: quality }) : null, times]}
      onPress={onPress && (() => onPress(night))}
    >
      <View style={styles.length}>
        <Text style={styles.hours}>{hours}</Text>
        {older && <Trend change={changeOf(night.sleep_hours, older.sleep_hours)} />}
      </View>
      <View style={styles.details}>
        <View style={styles.line}>
          <StarRating value={quality} />
          {times && <Text style={styles.times}>{times}</Text>}
        </View>
        <View style={styles.line}>
          <Text style={styles.detail}>{day}</Text>
          <HealthSourceBadge source={source} iconOnly={!isTablet} />
        </View>
      </View>
      {onPress && <EditIcon size={16} color={colors.textSecondary} />}
    </HistoryRow>
  );
});

/** In hours; what is less is no trend. */
const WORTH_AN_ARROW = 0.5;

function Trend({ change }: { change: number }) {
  const styles = useStyles();
  const colors = useColors();
  const [sign, color] =
    change > WORTH_AN_ARROW
      ? ['↑', colors.textSuccess]
      : change < -WORTH_AN_ARROW
        ? ['↓', colors.textError]
        : ['→', colors.textSecondary];
  return (
    <Text aria-hidden style={[styles.arrow, { color }]}>
      {sign}
    </Text>
  );
}

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    length: { flexDirection: 'row', alignItems: 'center', gap: spacing.xs, minWidth: 76 },
    hours: {
      ...typography.body,
      fontWeight: typography.weights.semibold,
      fontVariant: ['tabular-nums'],
      color: colors.text,
    },
    arrow: { ...typography.body },
    details: { flex: 1, gap: 2, minWidth: 0 },
    line: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', columnGap: spacing.sm },
    times: { ...typography.caption, fontVariant: ['tabular-nums'], color: colors.text },
    detail: { ...typography.caption, color: colors.textSecondary },
  }),
);
