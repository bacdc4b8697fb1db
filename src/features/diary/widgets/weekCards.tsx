import type { ReactNode } from 'react';
import { useTranslation } from 'react-i18next';
import { StyleSheet, Text, View } from 'react-native';
import { getDayOfWeek } from '@/shared/dateFormat';
import { formatTotalDuration } from '@/shared/durations';
import { formatNumber } from '@/shared/formatNumber';
import { getDateForDayInWeek } from '@/shared/weeks';
import { ChartBars } from '@/ui/charts/ChartBars';
import { ChartFrame } from '@/ui/charts/ChartFrame';
import { ChartLegend } from '@/ui/charts/ChartLegend';
import { StatsCard } from '@/ui/components/StatsCard';
import { makeStyles } from '@/ui/theme/makeStyles';
import { useColors } from '@/ui/theme/ThemeProvider';
import { spacing, typography } from '@/ui/theme/tokens';
import { ChangeIndicator, oneDecimal } from './ChangeIndicator';
import { WellnessBar } from './WellnessBar';
import type { WeekSummary } from './weekSummary';

interface Weeks {
  summary: WeekSummary | null;
  previous: WeekSummary | null;
}

type FigureName = 'totalDistance' | 'totalDuration' | 'sessionCount' | 'avgIntensity' | 'totalLoad';

interface FigureProps extends Weeks {
  name: FigureName;
  label: string;
  text: string;
  /** Writes the size of the change. */
  format?: (size: number) => string;
}

const km = (value: number) => `${oneDecimal(value)} km`;
const whole = (value: number) => formatNumber(Math.round(value));

export function VolumeCard(weeks: Weeks) {
  const { t } = useTranslation();
  const { summary } = weeks;
  return (
    <StatsCard title={t('diary.volume')}>
      <Figures>
        <Figure
          {...weeks}
          name="totalDistance"
          label={t('diary.distance')}
          text={summary ? km(summary.totalDistance) : '- km'}
          format={km}
        />
        <Figure
          {...weeks}
          name="totalDuration"
          label={t('diary.duration')}
          text={summary ? formatTotalDuration(summary.totalDuration) : '-'}
          format={formatTotalDuration}
        />
        <Figure
          {...weeks}
          name="sessionCount"
          label={t('diary.sessions', { count: summary?.sessionCount ?? 0 })}
          text={summary ? whole(summary.sessionCount) : '-'}
          format={whole}
        />
      </Figures>
    </StatsCard>
  );
}

export function LoadCard(weeks: Weeks) {
  const { t } = useTranslation();
  const { summary } = weeks;
  const intensity = summary?.avgIntensity;
  return (
    <StatsCard title={t('diary.load')}>
      <Figures>
        <Figure
          {...weeks}
          name="avgIntensity"
          label={t('diary.avgIntensity')}
          text={`${intensity ? oneDecimal(intensity) : '-'} ${t('diary.intensityShort')}`}
        />
        <Figure
          {...weeks}
          name="totalLoad"
          label={t('diary.totalLoad')}
          text={summary ? whole(summary.totalLoad) : '-'}
          format={whole}
        />
      </Figures>
    </StatsCard>
  );
}

function Figures({ children }: { children: ReactNode }) {
  const styles = useStyles();
  return <View style={styles.figures}>{children}</View>;
}

function Figure({ summary, previous, name, label, text, format }: FigureProps) {
  const styles = useStyles();
  return (
    <View style={styles.figure}>
      <Text style={styles.number}>{text}</Text>
      <Text style={styles.label}>{label}</Text>
      {summary && previous && (
        <ChangeIndicator value={summary[name]} previousValue={previous[name]} format={format} />
      )}
    </View>
  );
}

export function DailyActivityCard(props: Weeks & { startDate: string }) {
  const { summary, previous, startDate } = props;
  const { t } = useTranslation();
  const colors = useColors();
  const none = Array.from({ length: 7 }, () => 0);
  const series = [
    {
      name: t('diary.lastWeek'),
      values: previous?.dailyDurations ?? none,
      color: `${colors.textAccent}40`,
    },
    {
      name: t('diary.thisWeek'),
      values: summary?.dailyDurations ?? none,
      color: colors.textAccent,
    },
  ];
  const days = none.map((_, index) => getDayOfWeek(getDateForDayInWeek(startDate, index)));
  const longest = Math.max(1, ...series.flatMap(({ values }) => values));
  return (
    <StatsCard title={t('diary.dailyActivity')}>
      <ChartLegend
        items={[...series].reverse().map(({ name, color }) => ({ text: name, color }))}
      />
      <ChartFrame
        hasColumns
        label={t('diary.dailyActivity')}
        height={60}
        count={7}
        bottom={0}
        top={longest}
        pointTexts={days}
        valuesAt={(index) => ({
          title: days[index]!,
          rows: series.map(({ name, values, color }) => ({
            color,
            label: name,
            text: formatTotalDuration(values[index]),
          })),
        })}
      >
        {(plot) => <ChartBars plot={plot} series={series} />}
      </ChartFrame>
    </StatsCard>
  );
}

const ratings = [
  { name: 'avgMood', label: 'diary.mood' },
  { name: 'avgEnergy', label: 'diary.energyLevel' },
  { name: 'avgSleep', label: 'diary.sleepHours', maxValue: 10 },
  { name: 'avgStress', label: 'diary.stressLevel', higherIsBetter: false },
] as const;

export function WellnessCard({ summary, previous }: Weeks) {
  const { t } = useTranslation();
  return (
    <StatsCard title={t('diary.wellness')}>
      {ratings.map(({ name, label, ...bar }) => {
        const value = summary?.[name] ?? null;
        const before = previous?.[name] ?? null;
        const delta = value === null || before === null ? null : value - before;
        return <WellnessBar key={name} {...bar} label={t(label)} value={value} delta={delta} />;
      })}
    </StatsCard>
  );
}

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    figures: { flexDirection: 'row', flexWrap: 'wrap', gap: spacing.sm },
    figure: { flexGrow: 1, alignItems: 'center', gap: 2 },
    number: { ...typography.h3, color: colors.text },
    label: { ...typography.small, textAlign: 'center', color: colors.textSecondary },
  }),
);
