import { memo } from 'react';
import { useTranslation } from 'react-i18next';
import { StyleSheet, Text, View } from 'react-native';
import { planWeekdays } from '@/features/plans/model/planWeekdays';
import type { DayCompliance } from '@/features/plans/model/weekCompliance';
import { getDayOfWeek } from '@/shared/dateFormat';
import { Pressable } from '@/ui/components/Pressable';
import { useGrowingPart } from '@/ui/hooks/useGrowingPart';
import { useSteadyHandler } from '@/ui/hooks/useSteadyHandler';
import { useResponsive } from '@/ui/responsive';
import { makeStyles } from '@/ui/theme/makeStyles';
import { useColors } from '@/ui/theme/ThemeProvider';
import { borderRadius, spacing, typography } from '@/ui/theme/tokens';
import { complianceText, complianceTone, toneColors } from '../model/displayTone';

/** An athlete's week. */
export interface ComplianceHeatmapRow {
  athleteId: string;
  athleteName: string;
  /** Monday first. */
  dailyStatus: readonly DayCompliance[];
  /** Whole. */
  weeklyPercentage: number;
}

interface Props {
  data: readonly ComplianceHeatmapRow[];
  onAthletePress?: (athleteId: string) => void;
  /** Without it the days are no buttons. */
  onDayPress?: (athleteId: string, date: string) => void;
}

/** How each athlete kept to the plan in one week; stands in a card. */
export function ComplianceHeatmap({ data, onAthletePress, onDayPress }: Props) {
  const { t } = useTranslation();
  const styles = useStyles();
  const { isTablet } = useResponsive();
  const shown = useGrowingPart(data);
  const pressAthlete = useSteadyHandler((athleteId: string) => onAthletePress?.(athleteId));
  const pressDay = useSteadyHandler((athleteId: string, date: string) =>
    onDayPress?.(athleteId, date),
  );
  return (
    <View>
      <View style={styles.row}>
        <Text numberOfLines={1} style={[styles.name, isTablet && styles.nameTablet, styles.head]}>
          {t('common.athlete')}
        </Text>
        {planWeekdays.map((day) => (
          <Text key={day} aria-hidden style={[styles.day, styles.head]}>
            {t(`diary.weekdays.${day}`).charAt(0)}
          </Text>
        ))}
        <Text style={[styles.percent, styles.head]}>%</Text>
      </View>
      {shown.map((row) => (
        <AthleteWeek
          key={row.athleteId}
          row={row}
          isTablet={isTablet}
          onAthletePress={pressAthlete}
          onDayPress={onDayPress && pressDay}
        />
      ))}
      {data.length === 0 && <Text style={styles.nobody}>{t('teamCompliance.noData')}</Text>}
    </View>
  );
}

interface RowProps extends Pick<Props, 'onAthletePress' | 'onDayPress'> {
  row: ComplianceHeatmapRow;
  isTablet: boolean;
}

const AthleteWeek = memo(function AthleteWeek(props: RowProps) {
  const { row, isTablet, onAthletePress, onDayPress } = props;
  const styles = useStyles();
  const colors = useColors();
  const { athleteId, athleteName, dailyStatus, weeklyPercentage } = row;
  // Nobody fails in a week in which nothing was due.
  const percentage = dailyStatus.some(({ status }) => isJudged(status)) ? weeklyPercentage : null;
  const tone = complianceTone(percentage);
  const isPlain = tone === 'warning' || tone === 'muted';
  const spokenDays = dailyStatus
    .filter(({ totalCount, status }) => totalCount > 0 && status !== 'future')
    .map((day) => `${getDayOfWeek(day.date)}: ${day.completedCount}/${day.totalCount}`);
  return (
    <View style={[styles.row, styles.line]}>
      <Pressable
        role="button"
        aria-label={[athleteName, complianceText(percentage), ...spokenDays].join(', ')}
        onPress={() => onAthletePress?.(athleteId)}
        style={[styles.name, isTablet && styles.nameTablet, styles.nameButton]}
      >
        <Text numberOfLines={1} style={styles.nameText}>
          {athleteName}
        </Text>
      </Pressable>
      {dailyStatus.map((day) => (
        <DayCell
          key={day.date}
          day={day}
          onPress={onDayPress && (() => onDayPress(athleteId, day.date))}
        />
      ))}
      <Text
        aria-hidden
        numberOfLines={1}
        style={[
          styles.percent,
          styles.percentText,
          !isPlain && { color: colors[toneColors[tone]] },
        ]}
      >
        {complianceText(percentage)}
      </Text>
    </View>
  );
});

/** Of the days on which something was due. */
const judgedFills = { completed: '#4CAF50', partial: '#FFC107', missed: '#F44336' } as const;

const isJudged = (status: string): status is keyof typeof judgedFills =>
  Object.hasOwn(judgedFills, status);

function DayCell({ day, onPress }: { day: DayCompliance; onPress?: () => void }) {
  const styles = useStyles();
  const { status, completedCount, totalCount } = day;
  const isAhead = status === 'future';
  const cell = (
    <View
      style={[
        styles.cell,
        isAhead && styles.ahead,
        isJudged(status) && { backgroundColor: judgedFills[status] },
      ]}
    >
      {totalCount > 0 && !isAhead && (
        <Text
          allowFontScaling={false}
          numberOfLines={1}
          style={[styles.count, isJudged(status) && styles.countOnColor]}
        >
          {completedCount}/{totalCount}
        </Text>
      )}
    </View>
  );
  if (!onPress) {
    return (
      <View aria-hidden style={styles.day}>
        {cell}
      </View>
    );
  }
  return (
    <Pressable
      role="button"
      disabled={isAhead || status === 'none'}
      onPress={onPress}
      style={styles.day}
    >
      {cell}
    </Pressable>
  );
}

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    row: { flexDirection: 'row', alignItems: 'center' },
    line: {
      minHeight: 44,
      borderTopWidth: StyleSheet.hairlineWidth,
      borderTopColor: colors.border,
    },
    head: { ...typography.label, paddingBottom: spacing.xs, color: colors.textSecondary },
    name: { width: 100, paddingRight: spacing.sm },
    nameTablet: { width: 200 },
    nameButton: { justifyContent: 'center', minHeight: 44 },
    nameText: { ...typography.caption, color: colors.text },
    day: { flex: 1, alignItems: 'center', textAlign: 'center' },
    cell: {
      alignItems: 'center',
      justifyContent: 'center',
      alignSelf: 'stretch',
      aspectRatio: 1,
      maxHeight: 32,
      margin: 2,
      borderRadius: borderRadius.sm,
      backgroundColor: colors.surfaceLight,
    },
    // Their fill is the card's own.
    ahead: {
      borderWidth: 1,
      borderColor: `${colors.textSecondary}80`,
      backgroundColor: colors.surface,
    },
    // Whole also in a phone's narrow days.
    count: { ...typography.badge, fontSize: 9, letterSpacing: 0, color: colors.text },
    countOnColor: { color: colors.textDark },
    percent: { minWidth: 50, textAlign: 'right' },
    percentText: {
      ...typography.caption,
      fontWeight: typography.weights.semibold,
      fontVariant: ['tabular-nums'],
      color: colors.text,
    },
    nobody: {
      ...typography.caption,
      paddingVertical: spacing.md,
      textAlign: 'center',
      color: colors.textSecondary,
    },
  }),
);
