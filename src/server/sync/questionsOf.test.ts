import { questionsOf } from './questionsOf';

test('each question brings the former values of its own fields, by all names that the server knows', () => {
  const former = { status: ['partial'], notes: ['Easy.'], athlete_notes: ['Easy.'] };
  const conflict = {
    type: 'plan_completion',
    id: 'log',
    reason: 'modified_on_server' as const,
    fields: ['status', 'notes'],
    local: { id: 'log', former },
  };
  const formerOf = questionsOf(conflict).map(({ fields, local }) => [fields, local?.former]);
  const { status, ...notes } = former;
  expect(formerOf).toEqual([
    [['status'], { status }],
    [['notes'], notes],
  ]);
});
