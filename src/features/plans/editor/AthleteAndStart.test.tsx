import { screen } from '@testing-library/react';
import { appStore } from '@/data/store/appStore';
import { makeTrainingPlan, makeUser } from '@/testing/factories';
import { renderInApp } from '@/testing/render';
import { AthleteAndStart } from './AthleteAndStart';
import { PlanEditorContext } from './PlanEditorContext';
import type { PlanEditor } from './usePlanEditor';

test.each([
  { week_start_day: 'monday', start_date: '2026-01-05', hint: 'Starts Mon, Jan 5' },
  // The plan stays where it is.
  { week_start_day: 'sunday', start_date: '2026-01-05', hint: null },
  { week_start_day: 'sunday', start_date: '2026-01-06', hint: 'Starts Sun, Jan 4' },
] as const)('the editor says when a plan from Monday 5 January will start: %j', async (given) => {
  const { week_start_day, start_date, hint } = given;
  appStore.setState({ user: makeUser({ week_start_day }) });
  const plan = makeTrainingPlan({ start_date: '2026-01-05' });
  const editor = { plan, fields: { ...plan, start_date } } as object as PlanEditor;
  await renderInApp(
    <PlanEditorContext value={editor}>
      <AthleteAndStart />
    </PlanEditorContext>,
  );
  const hints = screen.queryAllByText(/^Starts/).map(({ textContent }) => textContent);
  expect(hints).toEqual(hint ? [expect.stringContaining(hint)] : []);
});
