import { fireEvent, screen } from '@testing-library/react';
import type { DayPlanStatus } from '@/features/plans/model/weekCompliance';
import { renderInApp } from '@/testing/render';
import type { ReadinessHeatmap, ReadinessState } from '../model/readinessHeatmap';
import { ComplianceHeatmap } from './ComplianceHeatmap';
import { ReadinessHeatmapGrid } from './ReadinessHeatmapGrid';

const dates = ['2025-03-10', '2025-03-11', '2025-03-12'];

function readinessOf(states: string[]): ReadinessHeatmap {
  const days = dates.map((date) => ({ date, dom: date.slice(-2) }));
  const cells = dates.map((date, index) => ({ date, state: states[index] as ReadinessState }));
  return {
    shared_count: 1,
    days,
    rows: [
      { id: 'anna', name: 'Anna Berg', shared: true, cells },
      { id: 'berit', name: 'Berit Moen', shared: false, cells },
    ],
  };
}

test('readiness shows for whoever shares it, and a state of a newer server is no data', async () => {
  const open = jest.fn();
  const heatmap = readinessOf(['ready', 'none', 'exhausted']);
  await renderInApp(<ReadinessHeatmapGrid heatmap={heatmap} onAthletePress={open} />);
  expect(screen.getAllByRole('img').map((cell) => cell.getAttribute('aria-label'))).toEqual([
    'Anna Berg, Mon, Mar 10 — Ready',
    'Anna Berg, Tue, Mar 11 — No data',
    'Anna Berg, Wed, Mar 12 — No data',
    'Berit Moen, HRV not shared',
  ]);
  screen.getByText('HRV not shared');
  fireEvent.click(screen.getByRole('button', { name: 'Berit Moen' }));
  expect(open).toHaveBeenCalledWith('berit');
});

test('where nobody shares there is no grid', async () => {
  const heatmap = { ...readinessOf(['ready', 'ready', 'rest']), shared_count: 0 };
  await renderInApp(<ReadinessHeatmapGrid heatmap={heatmap} />);
  screen.getByText('No athletes in this team have shared HRV data.');
  expect(screen.queryByText('Anna Berg')).toBeNull();
});

const weekOf = (statuses: DayPlanStatus[], weeklyPercentage: number) => ({
  athleteId: 'anna',
  athleteName: 'Anna Berg',
  weeklyPercentage,
  dailyStatus: statuses.map((status, index) => ({
    date: dates[index]!,
    status,
    completedCount: 0,
    totalCount: 2,
  })),
});

test('only days with an action are buttons, and those to come have none', async () => {
  const data = [weekOf(['missed', 'future', 'none'], 0)];
  const openDay = jest.fn();
  const { rerender } = await renderInApp(<ComplianceHeatmap data={data} />);
  expect(screen.getAllByRole('button')).toHaveLength(1);
  expect(screen.getAllByText('0/2')).toHaveLength(2);

  rerender(<ComplianceHeatmap data={data} onDayPress={openDay} />);
  for (const button of screen.getAllByRole('button')) fireEvent.click(button);
  expect(openDay.mock.calls).toEqual([['anna', '2025-03-10']]);
});

test.each([
  { statuses: ['missed', 'future'], percentage: 0, text: '0%', isPlain: false },
  { statuses: ['partial', 'future'], percentage: 50, text: '50%', isPlain: true },
  // A Monday morning, and a week in bed.
  { statuses: ['future', 'future'], percentage: 0, text: '—', isPlain: true },
  { statuses: ['excused', 'excused'], percentage: 0, text: '—', isPlain: true },
] as const)('$text after $statuses.0 is plain: $isPlain', async (week) => {
  await renderInApp(<ComplianceHeatmap data={[weekOf([...week.statuses], week.percentage)]} />);
  const colorOf = (text: string) => getComputedStyle(screen.getByText(text)).color;
  expect(colorOf(week.text) === colorOf('Anna Berg')).toBe(week.isPlain);
});
