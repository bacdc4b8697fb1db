/*
 * Checks the way of a template through the form: into fields, on to the next day, past the check
 * for problems, and out again as what is sent.
 */
import { dayAfter, problemInTemplate, templateContentOf, templateFieldsOf } from './templateFields';

const fields = templateFieldsOf();
/**
 * The `!` holds because fields made without a template start with one day. The copies share its
 * id, which these cases don't depend on.
 */
const dayOn = (day_offset: number) => ({ ...fields.days[0]!, day_offset });

// The next day follows the highest offset and doesn't fill gaps: 0 and 2 of 3 leave day 1 free,
// yet nothing comes next.
test.each([
  { duration: 3, offsets: [0, 1], next: 2 },
  { duration: 3, offsets: [0, 2], next: undefined },
  { duration: null, offsets: [0, 1, 2], next: 3 },
  { duration: 7, offsets: [], next: 0 },
])('behind the days $offsets of $duration comes $next', ({ duration, offsets, next }) => {
  expect(dayAfter({ ...fields, duration, days: offsets.map(dayOn) })?.day_offset).toBe(next);
});

// The last case shows that a day beyond the duration is no problem here.
test.each([
  { changes: { name: '  ' }, problem: 'nameRequired' },
  { changes: { duration: null }, problem: 'invalidDuration' },
  { changes: { duration: 0 }, problem: 'invalidDuration' },
  { changes: { duration: 32 }, problem: 'invalidDuration' },
  { changes: { days: [] }, problem: 'entriesRequired' },
  { changes: { duration: 1, days: [dayOn(5)] }, problem: null },
])('$changes: $problem', ({ changes, problem }) => {
  expect(problemInTemplate({ ...fields, name: 'Week', ...changes })).toBe(problem);
});

test('what is sent has its days in order, no empty texts and nothing of the server', () => {
  const day = { ...dayOn(3), notes: ' Easy ', goals: null };
  const template = {
    id: 'week',
    user_id: 'jana',
    name: 'Week',
    description: null,
    duration_days: 7,
    is_shared: true,
    owner_name: 'Jana',
    entries: [day, { ...dayOn(0), id: 'first' }],
  };
  const edited = templateFieldsOf(template);
  expect(templateContentOf('week', { ...edited, name: ' Base week ', description: ' ' })).toEqual({
    id: 'week',
    name: 'Base week',
    description: null,
    duration_days: 7,
    entries: [
      { ...dayOn(0), id: 'first', notes: null, goals: null },
      { ...day, notes: 'Easy', goals: null },
    ],
  });
});
