import IconMoon from '@tabler/icons-react-native/IconMoon';
import { useMemo, useState } from 'react';
import { useTranslation } from 'react-i18next';
import type { StyleProp, ViewStyle } from 'react-native';
import { Text as SvgText } from 'react-native-svg';
import { formatTimeOfDay, getDayOfWeek } from '@/shared/dateFormat';
import { lastNDayKeys, parseDate } from '@/shared/days';
import { formatQuantity } from '@/shared/formatNumber';
import { meanOf } from '@/shared/mean';
import { rounded } from '@/shared/rounded';
import { ChartFrame } from '@/ui/charts/ChartFrame';
import { ChartStacks } from '@/ui/charts/ChartStacks';
import { shortDateLabel } from '@/ui/charts/chartDays';
import { StatsCard } from '@/ui/components/StatsCard';
import { useToday } from '@/ui/hooks/useToday';
import { useResponsive } from '@/ui/responsive';
import { useColors } from '@/ui/theme/ThemeProvider';
import { getContrastTextColor, type Palette } from '@/ui/theme/tokens';
import { StarRating } from '../components/StarRating';
import type { DailySleep } from '../model/dailySleep';
import { formatSleepHours } from '../model/formatSleepHours';
import { ChartNote } from './ChartNote';
import { ValueRow } from './ValueRow';

interface Props {
  /** Of one athlete. */
  sleeps: readonly DailySleep[];
  days?: number;
  windows?: readonly number[];
  style?: StyleProp<ViewStyle>;
}

const WINDOWS = [7, 30, 90];
/** A longer night ends at the plot's edge. */
const MOST_HOURS = 10;
/** Of a bar that has room for its hours. */
const LABELLED_HOURS = 3;
const WEEK = 7;

/** How long and how well an athlete slept, night by night. */
export function SleepChart(props: Props) {
  const { sleeps, days = WEEK, windows = WINDOWS, style } = props;
  const { t } = useTranslation();
  const { isTablet } = useResponsive();
  const colors = useColors();
  const today = useToday();
  const [window, setWindow] = useState(days);
  const nights = useMemo(() => nightsByDay(sleeps, window, today), [sleeps, window, today]);
  const slept = nights.flatMap(({ night }) => night ?? []);
  const title = t('health.sleep.chartTitle', { count: window });
  const card = {
    icon: <IconMoon size={20} color={colors.info} />,
    title,
    windows: { value: window, options: windows, onChange: setWindow },
    style,
  };
  if (slept.length === 0) {
    return (
      <StatsCard {...card}>
        <ChartNote
          icon={<IconMoon size={40} color={colors.textSecondary} />}
          text={t('health.sleep.noData')}
        />
      </StatsCard>
    );
  }
  const averageQuality = meanOf(slept.map(({ sleep_quality }) => sleep_quality));
  const isWeek = window <= WEEK;
  return (
    <StatsCard {...card}>
      <ChartFrame
        // Another window begins without a picked night.
        key={window}
        label={title}
        height={isTablet ? 120 : 100}
        count={window}
        hasColumns
        bottom={0}
        top={MOST_HOURS}
        ticks={[MOST_HOURS, 0, MOST_HOURS / 2].map((value) => ({
          value,
          text: value > 0 ? formatQuantity(value, 'h') : '0',
        }))}
        pointTexts={nights.map(({ day }, index) => dayText(day, index, window))}
        valuesAt={(index) => {
          const { day, night } = nights[index]!;
          return { title: shortDateLabel(day), rows: rowsOf(night) };
        }}
      >
        {(plot) => (
          <>
            <ChartStacks
              plot={plot}
              columns={nights.map(({ night }) =>
                night ? [{ value: night.sleep_hours, color: qualityColor(night, colors) }] : [],
              )}
            />
            {isWeek &&
              nights.map(({ day, night }, index) =>
                night && night.sleep_hours >= LABELLED_HOURS ? (
                  <SvgText
                    key={day}
                    x={plot.x(index)}
                    y={plot.height - 6}
                    textAnchor="middle"
                    fontSize={11}
                    fontWeight="600"
                    fill={getContrastTextColor(qualityColor(night, colors))}
                  >
                    {formatSleepHours(night.sleep_hours)}
                  </SvgText>
                ) : null,
              )}
          </>
        )}
      </ChartFrame>
      <ValueRow
        values={[
          {
            label: t('health.sleep.average'),
            value: `${formatSleepHours(meanOf(slept.map(({ sleep_hours }) => sleep_hours)) ?? 0)} h`,
          },
          {
            label: t('health.sleep.quality'),
            value:
              averageQuality === null ? (
                '—'
              ) : (
                <StarRating value={rounded(averageQuality)} size={14} />
              ),
          },
          { label: t('health.sleep.nights'), value: `${slept.length}/${window}` },
        ]}
      />
    </StatsCard>
  );

  function rowsOf(night: DailySleep | undefined) {
    if (!night) return [{ text: t('health.sleep.noData') }];
    const { sleep_hours, sleep_quality, bedtime, wake_time } = night;
    return [
      {
        color: qualityColor(night, colors),
        text: `${formatSleepHours(sleep_hours)} h`,
      },
      ...(bedtime && wake_time
        ? [{ text: [bedtime, wake_time].map(formatTimeOfDay).join(' → ') }]
        : []),
      ...(sleep_quality ? [{ label: t('health.sleep.quality'), text: `${sleep_quality}/5` }] : []),
    ];
  }
}

/** The days of the window, oldest first, each with its night. */
function nightsByDay(sleeps: readonly DailySleep[], days: number, today: string) {
  const keys = lastNDayKeys(days, parseDate(today));
  const first = keys[0]!;
  const byDay = new Map(
    sleeps
      .filter(({ date, sleep_hours }) => date >= first && Number.isFinite(sleep_hours))
      .map((night) => [night.date, night]),
  );
  return keys.map((day) => ({ day, night: byDay.get(day) }));
}

/** A weekday each, or the day of the month once a week; over a year once a month. */
function dayText(day: string, index: number, days: number): string {
  if (days <= WEEK) return getDayOfWeek(day);
  const step = WEEK * Math.ceil(days / 100);
  return index % step === 0 ? String(Number(day.slice(-2))) : '';
}

function qualityColor({ sleep_quality }: DailySleep, colors: Palette): string {
  if (!sleep_quality || (sleep_quality >= 3 && sleep_quality < 4)) return colors.primary;
  if (sleep_quality >= 4) return colors.success;
  return sleep_quality >= 2 ? colors.warning : colors.error;
}
