/*
 * Turns one value of a point into text with its unit, for the totals and for the values of a
 * picked point. Null tells the caller to leave the series out or to format the number itself.
 */
import type { StatsPoint } from '@/features/trainingload/model/statsChartSeries';
import { formatTotalDuration } from '@/shared/durations';
import { formatNumber, formatPercent, formatQuantity } from '@/shared/formatNumber';
import { rounded } from '@/shared/rounded';
import { formatStatsDistance } from '../figures';
import type { SeriesKey } from './statsSeries';

/** What a point says of a series that adds up or has a mean; null for the others. */
export function seriesText(key: SeriesKey, point: StatsPoint): string | null {
  // Null is kept apart from 0, so a missing mean is not written as a figure.
  const tenth = (value: number | null, unit: string) =>
    value === null ? null : `${formatNumber(rounded(value, 10), 1)}${unit}`;
  switch (key) {
    case 'distance':
      return `${formatStatsDistance(point.distance)} km`;
    case 'duration':
      return formatTotalDuration(point.duration);
    case 'load':
      return formatNumber(rounded(point.load));
    case 'mood':
      return tenth(point.mood, '/5');
    case 'energy':
      return tenth(point.energy, '/5');
    case 'temperature':
      return point.temperature === null
        ? null
        : formatQuantity(rounded(point.temperature, 10), '°C', 1);
    case 'humidity':
      return point.humidity === null ? null : formatPercent(rounded(point.humidity));
    // Series such as `sleep` and `restingHR` end here: ComparisonPicture then formats their
    // number, and PeriodTotals skips them.
    default:
      return null;
  }
}
