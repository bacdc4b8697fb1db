import type { StatsChartSeries } from '@/features/trainingload/model/statsChartSeries';
import { formatMonth } from '@/shared/dateFormat';

/** The days of the month; over several months, where one begins, its name. */
export function axisTexts({ current, labels }: Pick<StatsChartSeries, 'current' | 'labels'>) {
  const months = current.map(({ dateFrom }) => dateFrom.slice(0, 7));
  if (new Set(months).size < 3) return labels;
  return labels.map((day, index) =>
    months[index] === months[index - 1] ? day : formatMonth(current[index]!.dateFrom),
  );
}
