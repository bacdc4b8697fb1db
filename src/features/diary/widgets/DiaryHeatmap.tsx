import IconBarbell from '@tabler/icons-react-native/IconBarbell';
import IconStarFilled from '@tabler/icons-react-native/IconStarFilled';
import IconTrendingUp from '@tabler/icons-react-native/IconTrendingUp';
import IconTrophy from '@tabler/icons-react-native/IconTrophy';
import { useMemo } from 'react';
import { useTranslation } from 'react-i18next';
import { ScrollView, StyleSheet, Text, View } from 'react-native';
import { formatDate, formatMonth } from '@/shared/dateFormat';
import { parseDate } from '@/shared/days';
import { formatPercent } from '@/shared/formatNumber';
import { Pressable } from '@/ui/components/Pressable';
import { StatsCard } from '@/ui/components/StatsCard';
import { useToday } from '@/ui/hooks/useToday';
import { makeStyles } from '@/ui/theme/makeStyles';
import { useColors } from '@/ui/theme/ThemeProvider';
import type { Palette } from '@/ui/theme/tokens';
import { borderRadius, readableOn, spacing, typography } from '@/ui/theme/tokens';
import type { DiaryEntry } from '../model/diaryEntry';
import { consistencyOf, type HeatmapDay, heatmapTotals, heatmapWeeks, monthMarks } from './heatmap';

interface Props {
  entries: readonly DiaryEntry[];
  weeksToShow?: number;
  /** Any other day than "monday" stands for Sunday. */
  weekStartDay?: string;
  onDayPress?: (date: string, entries: readonly DiaryEntry[]) => void;
  isTablet?: boolean;
}

const weekdays = {
  monday: ['mon', '', 'wed', '', 'fri', '', ''],
  sunday: ['sun', '', 'tue', '', 'thu', '', ''],
} as const;
const GAP = 2;
const WEEKDAY_WIDTH = 26;

/** How regularly the diary is written: a column a week, the darker the more entries. */
export function DiaryHeatmap(props: Props) {
  const {
    entries,
    weeksToShow = 12,
    weekStartDay = 'monday',
    onDayPress,
    isTablet = false,
  } = props;
  const { t } = useTranslation();
  const styles = useStyles();
  const colors = useColors();
  const today = useToday();
  const startsOnMonday = weekStartDay === 'monday';
  const weeks = useMemo(
    () => heatmapWeeks(entries, weeksToShow, startsOnMonday, parseDate(today)),
    [entries, weeksToShow, startsOnMonday, today],
  );
  const { totalEntries, activeDays, rate } = heatmapTotals(weeks);
  const side = isTablet ? 14 : 10;
  const figures = [
    [totalEntries, t('diary.totalEntries')],
    [activeDays, t('diary.activeDays', { count: activeDays })],
    [formatPercent(rate), t('diary.consistencyRate')],
  ];
  return (
    <StatsCard
      title={t('diary.activityHeatmap')}
      subtitle={t('diary.heatmapSubtitle', { weeks: weeksToShow })}
      trailing={<ConsistencyBadge rate={rate} />}
    >
      <ScrollView
        horizontal
        showsHorizontalScrollIndicator={false}
        contentContainerStyle={styles.middle}
      >
        <View>
          <View style={styles.months}>
            {monthMarks(weeks).map(({ column, date }) => (
              <Text
                key={date}
                style={[
                  styles.small,
                  styles.month,
                  { left: WEEKDAY_WIDTH + column * (side + GAP) },
                ]}
              >
                {formatMonth(date)}
              </Text>
            ))}
          </View>
          <View style={styles.grid}>
            <View style={styles.weekdays}>
              {weekdays[startsOnMonday ? 'monday' : 'sunday'].map((day, row) => (
                <Text key={row} style={[styles.small, { height: side, lineHeight: side }]}>
                  {day && t(`diary.weekdays.${day}`)}
                </Text>
              ))}
            </View>
            {weeks.map((week) => (
              <View key={week[0]!.date} style={styles.week}>
                {week.map((day) => (
                  <Cell key={day.date} day={day} side={side} onPress={onDayPress} />
                ))}
              </View>
            ))}
          </View>
        </View>
      </ScrollView>
      <View style={styles.legend}>
        <Text style={styles.small}>{t('diary.less')}</Text>
        {[0, 1, 2, 3, 4].map((count) => (
          <View key={count} style={cellStyle(count, side, colors)} />
        ))}
        <Text style={styles.small}>{t('diary.more')}</Text>
      </View>
      <View style={styles.figures}>
        {figures.map(([figure, label]) => (
          <View key={label} style={styles.figure}>
            <Text style={styles.number}>{figure}</Text>
            <Text style={styles.label}>{label}</Text>
          </View>
        ))}
      </View>
    </StatsCard>
  );
}

interface CellProps {
  day: HeatmapDay;
  side: number;
  onPress: Props['onDayPress'];
}

function Cell({ day, side, onPress }: CellProps) {
  const { t } = useTranslation();
  const colors = useColors();
  const { date, count, entries } = day;
  const isToCome = count < 0;
  const shownDate = formatDate(date);
  const written = t('common.labelled', {
    label: shownDate,
    value: t('diary.entriesCount', { count }),
  });
  return (
    <Pressable
      role="button"
      aria-label={isToCome ? shownDate : written}
      disabled={isToCome || !onPress}
      onPress={() => onPress?.(date, entries)}
      style={cellStyle(count, side, colors)}
    />
  );
}

/** Of the accent, by the number of entries from 1 on. */
const alphas = ['40', '70', 'A0', ''];

function cellStyle(count: number, side: number, colors: Palette) {
  const cell = { width: side, height: side, borderRadius: 2 };
  if (count < 0) {
    return {
      ...cell,
      borderWidth: 1,
      borderStyle: 'dashed',
      borderColor: colors.surfaceLight,
    } as const;
  }
  if (count === 0) return { ...cell, backgroundColor: colors.surfaceLight };
  const alpha = alphas[Math.min(count, alphas.length) - 1];
  return { ...cell, backgroundColor: colors.textAccent + alpha };
}

function ConsistencyBadge({ rate }: { rate: number }) {
  const { t } = useTranslation();
  const styles = useStyles();
  const colors = useColors();
  const type = consistencyOf(rate);
  const { Icon, color } = {
    excellent: { Icon: IconTrophy, color: colors.success },
    good: { Icon: IconStarFilled, color: colors.textAccent },
    moderate: { Icon: IconTrendingUp, color: colors.warning },
    needs_work: { Icon: IconBarbell, color: colors.textSecondary },
  }[type];
  return (
    <View style={[styles.badge, { backgroundColor: `${color}20` }]}>
      <Icon size={14} color={color} />
      <Text
        style={[styles.badgeText, { color: readableOn(colors.surfaceLight, color) }]}
      >{`${formatPercent(rate)} ${t(`diary.consistency.${type}`)}`}</Text>
    </View>
  );
}

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    middle: { flexGrow: 1, justifyContent: 'center' },
    months: { height: 16 },
    month: { position: 'absolute', top: 0 },
    small: { fontSize: 10, color: colors.textSecondary },
    grid: { flexDirection: 'row', gap: GAP },
    weekdays: { gap: GAP, width: WEEKDAY_WIDTH - GAP, paddingRight: 4, alignItems: 'flex-end' },
    week: { gap: GAP },
    legend: { flexDirection: 'row', alignItems: 'center', justifyContent: 'center', gap: 4 },
    figures: { flexDirection: 'row', gap: spacing.sm },
    figure: { flex: 1, alignItems: 'center' },
    number: { ...typography.h3, color: colors.text },
    label: { ...typography.small, textAlign: 'center', color: colors.textSecondary },
    badge: {
      flexDirection: 'row',
      alignItems: 'center',
      gap: 4,
      paddingHorizontal: 8,
      paddingVertical: 4,
      borderRadius: borderRadius.full,
    },
    badgeText: { ...typography.small, fontWeight: typography.weights.semibold },
  }),
);
