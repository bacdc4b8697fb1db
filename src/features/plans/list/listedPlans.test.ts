import { makeTrainingPlan } from '@/testing/factories';
import { listedPlans, searchPlans } from './listedPlans';

const plan = (name: string, changes: Partial<ReturnType<typeof makeTrainingPlan>> = {}) =>
  makeTrainingPlan({ id: name, name, athlete_id: 'ida', ...changes });
const names = (plans: { name: string }[]) => plans.map(({ name }) => name);

const plans = [
  plan('Undated', { start_date: null, status: 'draft' }),
  plan('Autumn', { start_date: '2025-09-01', status: 'archived' }),
  plan('Winter B', { start_date: '2025-12-01', created_at: '2025-11-01' }),
  plan('Winter A', { start_date: '2025-12-01', created_at: '2025-11-02' }),
  plan('Taper', { is_template: true, athlete_id: null, start_date: null }),
  plan('Základ', { is_template: true, athlete_id: null, start_date: null }),
  plan('Of Jan', { athlete_id: 'jan' }),
  plan('Base', { is_template: true, athlete_id: null, start_date: null }),
];

test("an athlete's plans are listed whatever their status, undated ones last", () => {
  expect(names(listedPlans(plans, 'ida'))).toEqual(['Winter A', 'Winter B', 'Autumn', 'Undated']);
});

test('without an athlete the templates are listed by name', () => {
  const templates = listedPlans(plans, undefined);
  expect(names(templates)).toEqual(['Base', 'Taper', 'Základ']);
  expect(names(searchPlans(templates, ' zakl'))).toEqual(['Základ']);
  expect(searchPlans(templates, '  ')).toHaveLength(3);
});
