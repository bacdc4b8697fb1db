import { screen } from '@testing-library/react';
import { renderInApp } from '@/testing/render';
import { TeamFigureCards } from './TeamFigureCards';

const figures = {
  ...{ athletes: 2, active: 1, avg_accuracy: 80, sessions_week: 1, sessions_month: 3 },
  ...{ readiness_n: 0, readiness_ready: 0, readiness_caution: 0, readiness_rest: 0 },
};

test('a load that nobody shares is no load of 0', async () => {
  const { rerender } = await renderInApp(
    <TeamFigureCards figures={{ ...figures, total_load: 0, total_km: 0 }} />,
  );
  screen.getByText('—');
  expect(screen.queryByText(/km|TSS/)).toBeNull();
  rerender(<TeamFigureCards figures={{ ...figures, total_load: 1250, total_km: 84 }} />);
  screen.getByText('1,250');
  screen.getByText('84 km this period');
});
