import { useTranslation } from 'react-i18next';
import { StyleSheet, Text, View } from 'react-native';
import { Line, Path, Rect } from 'react-native-svg';
import { formatDate } from '@/shared/dateFormat';
import { formatNumber, formatPercent } from '@/shared/formatNumber';
import { rounded } from '@/shared/rounded';
import { ChartFrame } from '@/ui/charts/ChartFrame';
import { ChartLegend } from '@/ui/charts/ChartLegend';
import { ChartLine } from '@/ui/charts/ChartLine';
import { linePath, type Plot } from '@/ui/charts/plot';
import { StatsCard } from '@/ui/components/StatsCard';
import { useResponsive } from '@/ui/responsive';
import { makeStyles } from '@/ui/theme/makeStyles';
import { useColors } from '@/ui/theme/ThemeProvider';
import { borderRadius, chartColors, spacing } from '@/ui/theme/tokens';
import { WeatherIcon } from '../../icons/WeatherIcon';
import type { DiaryWeather } from '../../model/diaryEntry';
import { pointDays } from '../comparison/pointDays';
import type { ConditionsPoint, ConditionsSeries } from './conditionsSeries';

const TEMPERATURE_COLOR = chartColors.orange;
const HUMIDITY_COLOR = chartColors.blue;

const weatherColors: Record<DiaryWeather, string> = {
  sunny: '#F5B301',
  partly_cloudy: '#C9A227',
  cloudy: '#8A94A6',
  rain: '#1E7FA8',
  snow: '#7FC8E8',
  wind: '#3E9E7A',
  fog: '#6E7B8B',
};

const isKnown = (weather: string | null): weather is DiaryWeather =>
  weather !== null && weather in weatherColors;

/** Both scales go from 0 to 1; below them is room for the weather. */
const SCALE = { bottom: -0.29, top: 1.08 };
const STRIP_HEIGHT = 14;

/** The weather that a period's training happened in. */
export function ConditionsChart({ series }: { series: ConditionsSeries }) {
  const { t } = useTranslation();
  const styles = useStyles();
  const colors = useColors();
  const { isTablet } = useResponsive();
  const { points, hasTemperature, hasHumidity } = series;
  const [tempMin, tempMax] = [series.tempMin ?? 0, series.tempMax ?? 1];
  const warmth = (degrees: number) => (degrees - tempMin) / (tempMax - tempMin);
  const humidities = points.map(({ humidity }) =>
    humidity === null ? null : Math.min(Math.max(humidity, 0), 100) / 100,
  );
  const weathers = series.weatherSeen.filter(isKnown);
  return (
    <StatsCard
      title={t('diary.stats.conditionsChart')}
      subtitle={t('diary.stats.conditionsChartSubtitle')}
    >
      <ChartLegend
        items={[
          ...(hasTemperature ? [{ color: TEMPERATURE_COLOR, text: t('diary.temperature') }] : []),
          ...(hasHumidity ? [{ color: HUMIDITY_COLOR, text: t('diary.humidity') }] : []),
        ]}
      />
      <View>
        <ChartFrame
          label={t('diary.stats.conditionsChart')}
          height={isTablet ? 180 : 140}
          count={points.length}
          // A single day stands in the middle.
          hasColumns={points.length === 1}
          ticks={hasTemperature ? ends(`${tempMin}°`, `${tempMax}°`) : []}
          valuesAt={(index) => {
            const { date, dateTo, temperature, humidity, weather } = points[index]!;
            const rows = [
              temperature !== null && {
                color: TEMPERATURE_COLOR,
                label: t('diary.temperature'),
                text: `${formatNumber(rounded(temperature, 10))} °C`,
              },
              humidity !== null && {
                color: HUMIDITY_COLOR,
                label: t('diary.humidity'),
                text: formatPercent(rounded(humidity)),
              },
              isKnown(weather) && {
                color: weatherColors[weather],
                text: t(`diary.weatherOptions.${weather}`),
              },
            ];
            return {
              title: pointDays({ dateFrom: date, dateTo }),
              rows: rows.filter((row) => row !== false),
            };
          }}
          rightTicks={hasHumidity ? ends(formatPercent(0), formatPercent(100)) : []}
          {...SCALE}
        >
          {(plot) => (
            <>
              {hasHumidity && (
                <Path d={areaPath(plot, humidities)} fill={HUMIDITY_COLOR} opacity={0.28} />
              )}
              {hasTemperature && tempMin < 0 && tempMax > 0 && (
                <Line
                  x2={plot.width}
                  y1={plot.y(warmth(0))}
                  y2={plot.y(warmth(0))}
                  stroke={colors.textSecondary}
                  strokeDasharray="4 4"
                  opacity={0.7}
                />
              )}
              <ChartLine
                plot={plot}
                values={points.map(({ temperature }) =>
                  temperature === null ? null : warmth(temperature),
                )}
                color={TEMPERATURE_COLOR}
                joinsGaps
              />
              <WeatherStrip plot={plot} points={points} />
            </>
          )}
        </ChartFrame>
        <Text style={styles.days}>
          {[points[0]?.date, points.at(-1)?.dateTo].map(formatDate).join(' – ')}
        </Text>
      </View>
      {weathers.length > 0 && (
        <View style={styles.weathers}>
          {weathers.map((weather) => (
            <View key={weather} style={styles.weather}>
              <View style={[styles.swatch, { backgroundColor: weatherColors[weather] }]} />
              <WeatherIcon weather={weather} size={14} color={colors.textSecondary} />
              <Text style={styles.text}>{t(`diary.weatherOptions.${weather}`)}</Text>
            </View>
          ))}
        </View>
      )}
    </StatsCard>
  );
}

const ends = (least: string, most: string) => [
  { value: 1, text: most },
  { value: 0, text: least },
];

/** From the first to the last day with a value, down to the lower end of the scale. */
function areaPath(plot: Plot, values: (number | null)[]): string {
  const known = values.flatMap((value, index) => (value === null ? [] : [index]));
  const line = linePath(plot, values, true).slice(1);
  return `M${plot.x(known[0]!)} ${plot.y(0)}L${line}L${plot.x(known.at(-1)!)} ${plot.y(0)}Z`;
}

function WeatherStrip({ plot, points }: { plot: Plot; points: readonly ConditionsPoint[] }) {
  const width = Math.max(2, plot.width / points.length - 1);
  return points.map(({ date, weather }, index) =>
    isKnown(weather) ? (
      <Rect
        key={date}
        x={Math.min(Math.max(plot.x(index) - width / 2, 0), plot.width - width)}
        y={plot.height - STRIP_HEIGHT}
        width={width}
        height={STRIP_HEIGHT}
        rx={2}
        fill={weatherColors[weather]}
      />
    ) : null,
  );
}

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    days: { fontSize: 12, textAlign: 'center', color: colors.textSecondary },
    weathers: {
      flexDirection: 'row',
      flexWrap: 'wrap',
      columnGap: spacing.md,
      rowGap: spacing.xs,
      paddingTop: 12,
      borderTopWidth: StyleSheet.hairlineWidth,
      borderTopColor: colors.border,
    },
    weather: { flexDirection: 'row', alignItems: 'center', gap: 6 },
    swatch: { width: 12, height: 8, borderRadius: borderRadius.sm / 2 },
    text: { fontSize: 12, color: colors.textSecondary },
  }),
);
