/*
 * Pins the axis labels: plain days while the points touch two months, and the month's name at its
 * first point once they touch three.
 */
import type { StatsPoint } from '@/features/trainingload/model/statsChartSeries';
import { axisTexts } from './axisTexts';

test.each([
  { days: ['2026-01-25', '2026-01-31', '2026-02-06'], texts: ['25', '31', '6'] },
  {
    days: ['2025-12-08', '2025-12-30', '2026-01-21', '2026-02-12'],
    texts: ['Dec', '30', 'Jan', 'Feb'],
  },
])('$days are written as $texts', ({ days, texts }) => {
  const current = days.map((dateFrom) => ({ dateFrom }) as StatsPoint);
  const labels = days.map((day) => String(Number(day.slice(-2))));
  expect(axisTexts({ current, labels })).toEqual(texts);
});
