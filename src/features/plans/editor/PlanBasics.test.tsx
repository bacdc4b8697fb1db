import { screen } from '@testing-library/react';
import { appStore } from '@/data/store/appStore';
import { makeTrainingPlan } from '@/testing/factories';
import { renderInApp } from '@/testing/render';
import { PlanBasics } from './PlanBasics';
import { PlanEditorContext } from './PlanEditorContext';
import type { PlanEditor } from './usePlanEditor';

test.each([
  { end_date: '2099-12-31', isSaid: true },
  { end_date: '2026-01-04', isSaid: false },
])('a template says that athletes keep their plan until $end_date: $isSaid', async (given) => {
  const { end_date, isSaid } = given;
  const plan = makeTrainingPlan({ id: 'template', is_template: true, athlete_id: null });
  const copy = makeTrainingPlan({ source_template_id: plan.id, end_date });
  appStore.setState({ trainingPlans: [plan, copy] });
  const editor = { plan, fields: plan, text: () => ({}) } as object as PlanEditor;
  await renderInApp(
    <PlanEditorContext value={editor}>
      <PlanBasics />
    </PlanEditorContext>,
  );
  expect(screen.queryAllByText(/keep it as it is/)).toHaveLength(isSaid ? 1 : 0);
});
