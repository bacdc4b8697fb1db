import IconChartBar from '@tabler/icons-react-native/IconChartBar';
import { Fragment, type ReactNode, useState } from 'react';
import { useTranslation } from 'react-i18next';
import { StyleSheet, Text, View } from 'react-native';
import { formatWeekRange } from '@/shared/dateFormat';
import { parseDate } from '@/shared/days';
import { PeriodSwitch } from '@/ui/calendar/PeriodSwitch';
import { Pressable } from '@/ui/components/Pressable';
import { useToday } from '@/ui/hooks/useToday';
import { SettingsIcon } from '@/ui/icons/areaIcons';
import { makeStyles } from '@/ui/theme/makeStyles';
import { useColors } from '@/ui/theme/ThemeProvider';
import { spacing, typography } from '@/ui/theme/tokens';
import { ActivityMixCard } from './ActivityMixCard';
import { type StatsSection, shownSections } from './statsSections';
import { DailyActivityCard, LoadCard, VolumeCard, WellnessCard } from './weekCards';
import { type DiaryRecords, weekOfDiary } from './weekSummary';

interface Props extends DiaryRecords {
  weekStartDay?: string;
  /** Which cards show, and in which order. */
  sections?: readonly StatsSection[];
  onSettingsPress?: () => void;
  isTablet?: boolean;
}

/** A week of the diary beside the one before. */
export function DiaryWeeklyComparisonView(props: Props) {
  const { entries, activities, nights, weekStartDay, sections, onSettingsPress, isTablet } = props;
  const { t } = useTranslation();
  const styles = useStyles();
  const colors = useColors();
  const [offset, setOffset] = useState(0);
  const records = { entries, activities, nights };
  const today = parseDate(useToday());
  const { summary, ...week } = weekOfDiary(records, offset, weekStartDay, today);
  const { summary: previous } = weekOfDiary(records, offset - 1, weekStartDay, today);
  const weeks = { summary, previous };
  const cards: Record<string, ReactNode> = {
    volume: <VolumeCard {...weeks} />,
    load: <LoadCard {...weeks} />,
    dailyActivity: <DailyActivityCard {...weeks} startDate={week.startDate} />,
    wellness: <WellnessCard {...weeks} />,
    activityMix: <ActivityMixCard summary={summary} />,
  };
  const isEmpty = !summary || (summary.sessionCount === 0 && summary.totalDuration === 0);
  return (
    <View style={[styles.view, isTablet && styles.viewTablet]}>
      <PeriodSwitch
        period="week"
        title={`${t('diary.week')} ${week.weekNumber}`}
        subtitle={formatWeekRange(week.startDate, week.endDate)}
        isLast={offset === 0}
        onMove={(weeks) => setOffset(offset + weeks)}
      >
        {onSettingsPress && (
          <Pressable
            role="button"
            aria-label={t('common.settings')}
            onPress={onSettingsPress}
            style={styles.settings}
          >
            <SettingsIcon size={22} color={colors.textAccent} />
          </Pressable>
        )}
      </PeriodSwitch>
      {shownSections(sections).map((id) => (
        <Fragment key={id}>{cards[id]}</Fragment>
      ))}
      {isEmpty && (
        <View style={styles.empty}>
          <IconChartBar size={32} color={colors.textSecondary} />
          <Text style={styles.emptyText}>{t('diary.noDataThisWeek')}</Text>
        </View>
      )}
    </View>
  );
}

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    view: { gap: spacing.md },
    viewTablet: { paddingHorizontal: spacing.md },
    settings: { alignItems: 'center', justifyContent: 'center', width: 44, height: 48 },
    empty: { alignItems: 'center', gap: spacing.sm, padding: spacing.md },
    emptyText: { ...typography.caption, color: colors.textSecondary },
  }),
);
