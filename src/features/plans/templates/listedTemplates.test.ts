import { makeTrainingPlan } from '@/testing/factories';
import { listedTemplates, searchTemplates } from './listedTemplates';

const own = makeTrainingPlan({
  is_template: true,
  name: 'Summer hills',
  description: null,
  type: 'build',
});
const templates = listedTemplates([makeTrainingPlan({ name: 'Not a template' }), own]);
const builtIn = [
  '4-Week Pre-Season Prep',
  '8-Week Competition Prep',
  'Recovery Week',
  '2-Week Transition Block',
];

test.each([
  { typed: '  ', found: [...builtIn, 'Summer hills'] },
  { typed: 'WEEK', found: builtIn },
  { typed: ' recovery w', found: ['Recovery Week'] },
  { typed: 'taper', found: ['Recovery Week'] },
  { typed: 'hills', found: ['Summer hills'] },
])('"$typed" finds $found', ({ typed, found }) => {
  expect(searchTemplates(templates, typed).map(({ name }) => name)).toEqual(found);
});
