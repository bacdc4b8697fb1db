import { makeTrainingPlan } from '@/testing/factories';
import { plansToArchiveOnActivate, statusViolationKey } from './planStatus';

test('an activated plan takes the place of the athlete’s other active plans alone', () => {
  const plan = makeTrainingPlan({ status: 'paused' });
  const plans = [
    plan,
    makeTrainingPlan({ id: 'first' }),
    makeTrainingPlan({ id: 'resting', status: 'paused' }),
    makeTrainingPlan({ id: 'template', is_template: true }),
    makeTrainingPlan({ id: 'of another', athlete_id: 'another' }),
    makeTrainingPlan({ id: 'second' }),
  ];
  expect(plansToArchiveOnActivate(plan, plans)).toEqual(['first', 'second']);
  const forNobody = plans.map((each) => ({ ...each, athlete_id: null }));
  expect(plansToArchiveOnActivate(forNobody[0]!, forNobody)).toEqual([]);
});

test.each([
  { plan: { is_template: true }, target: 'archived', reason: 'template' },
  { plan: { start_date: null }, target: 'active', reason: 'needsStartDate' },
  { plan: { start_date: null }, target: 'archived', reason: null },
  { plan: {}, target: 'active', reason: null },
] as const)('$plan may not become $target: $reason', ({ plan, target, reason }) => {
  const key = reason && `trainingPlans.statusErrors.${reason}`;
  expect(statusViolationKey(makeTrainingPlan(plan), target)).toBe(key);
});
