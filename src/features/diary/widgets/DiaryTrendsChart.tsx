import { Fragment, useMemo } from 'react';
import { useTranslation } from 'react-i18next';
import { StyleSheet, Text, View } from 'react-native';
import { formatDateShort } from '@/shared/dateFormat';
import { parseDate } from '@/shared/days';
import { formatNumber } from '@/shared/formatNumber';
import { meanOf } from '@/shared/mean';
import { rounded } from '@/shared/rounded';
import { ChartDots } from '@/ui/charts/ChartDots';
import { ChartFrame } from '@/ui/charts/ChartFrame';
import { ChartLegend } from '@/ui/charts/ChartLegend';
import { ChartLine } from '@/ui/charts/ChartLine';
import { StatsCard } from '@/ui/components/StatsCard';
import { useToday } from '@/ui/hooks/useToday';
import { makeStyles } from '@/ui/theme/makeStyles';
import { useColors } from '@/ui/theme/ThemeProvider';
import { readableOn, spacing, typography } from '@/ui/theme/tokens';
import type { DiaryEntry } from '../model/diaryEntry';
import { moodAndEnergy } from './moodAndEnergy';

interface Props {
  entries: readonly DiaryEntry[];
  daysToShow?: number;
}

/** Ratings are from 1 to 5; every other one is written. */
const ticks = [1, 3, 5, 2, 4].map((value) => ({ value, text: value % 2 ? String(value) : '' }));
const MONDAY = 1;

/** How mood and energy went over the last days. */
export function DiaryTrendsChart({ entries, daysToShow = 14 }: Props) {
  const { t } = useTranslation();
  const styles = useStyles();
  const colors = useColors();
  const today = useToday();
  const days = useMemo(
    () => moodAndEnergy(entries, daysToShow, parseDate(today)),
    [entries, daysToShow, today],
  );
  const series = [
    {
      name: t('diary.mood'),
      averageName: t('diary.avgMood'),
      color: colors.textAccent,
      isHollow: false,
      values: days.map(({ mood }) => mood),
    },
    {
      name: t('diary.energyLevel'),
      averageName: t('diary.avgEnergy'),
      color: colors.success,
      // On a light ground the two colours are close.
      isHollow: true,
      values: days.map(({ energy }) => energy),
    },
  ].map((each) => ({ ...each, average: meanOf(each.values) }));
  if (series.every(({ average }) => average === null)) {
    return (
      <StatsCard title={t('diary.trends')}>
        <Text style={styles.none}>{t('diary.noTrendsData')}</Text>
      </StatsCard>
    );
  }
  const averages = series.filter(({ average }) => average !== null);
  return (
    <StatsCard title={t('diary.trends')} subtitle={t('diary.last14Days')}>
      <ChartLegend items={series.map(({ name, color }) => ({ text: name, color }))} />
      <ChartFrame
        label={t('diary.trends')}
        height={85}
        count={days.length}
        bottom={0}
        top={5}
        ticks={ticks}
        valuesAt={(index) => ({
          title: formatDateShort(days[index]!.date),
          rows: series.map(({ name, values, color }) => {
            const rating = values[index] ?? null;
            const text = rating === null ? '–' : formatNumber(rounded(rating, 10));
            return { color, label: name, text };
          }),
        })}
        pointTexts={days.map(({ date }, index) => {
          const day = parseDate(date);
          const isNamed = day.getDay() === MONDAY || index === 0 || index === days.length - 1;
          return isNamed ? String(day.getDate()) : '';
        })}
      >
        {(plot) =>
          series.map(({ name, values, color, isHollow }) => (
            <Fragment key={name}>
              <ChartLine plot={plot} values={values} color={color} />
              <ChartDots
                plot={plot}
                values={values}
                color={isHollow ? colors.surface : color}
                ring={color}
              />
            </Fragment>
          ))
        }
      </ChartFrame>
      <View style={styles.averages}>
        {averages.map(({ averageName, average, color }) => (
          <View key={averageName} style={styles.average}>
            <Text style={styles.label}>{averageName}</Text>
            <Text style={[styles.figure, { color: readableOn(colors.surfaceLight, color) }]}>
              {formatNumber(average!, 1)}
            </Text>
          </View>
        ))}
      </View>
    </StatsCard>
  );
}

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    none: {
      ...typography.caption,
      padding: spacing.md,
      textAlign: 'center',
      color: colors.textSecondary,
    },
    averages: {
      flexDirection: 'row',
      paddingTop: spacing.sm,
      borderTopWidth: 1,
      borderTopColor: colors.border,
    },
    average: { flex: 1, alignItems: 'center' },
    label: { ...typography.small, color: colors.textSecondary },
    figure: typography.h3,
  }),
);
