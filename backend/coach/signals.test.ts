import { isCritical, reasonsOf, type Standing, signalOf } from './signals';

const nothing: Standing = {
  absence: null,
  readiness: 'none',
  form: null,
  lastSession: null,
  idle: null,
  lastWritten: null,
  soreness: [],
  isBehindOnPlan: false,
  lastEntry: null,
  lastCheckIn: null,
};

test.each<Partial<Standing> & { signal: string }>([
  { readiness: 'rest', form: 10, signal: 'crit diamond rest' },
  { readiness: 'ready', form: -10.1, signal: 'warn tri fatigued' },
  { readiness: 'caution', form: 5.1, signal: 'warn tri caution' },
  { readiness: 'ready', form: 0, signal: 'pos circle ready' },
  { form: 5.1, signal: 'pos circle fresh' },
  { form: 5, lastSession: 20, signal: 'muted square neutral' },
  { form: 20, lastWritten: 6, lastSession: 6, signal: 'pos circle fresh' },
  { form: 20, lastWritten: 7, lastSession: 8, signal: 'muted square quiet' },
  { readiness: 'ready', form: 20, lastWritten: 8, signal: 'muted square no_data' },
  { readiness: 'rest', lastWritten: 8, signal: 'crit diamond rest' },
  { lastSession: 7, signal: 'pos circle active' },
  { lastSession: 8, signal: 'muted square quiet' },
  { lastSession: 14, signal: 'muted square quiet' },
  { lastSession: 15, signal: 'muted square inactive' },
  // Back from an illness.
  { lastSession: 23, idle: 2, signal: 'muted square quiet' },
  { signal: 'muted square no_data' },
  { absence: 'injured', readiness: 'ready', form: 10, signal: 'muted square injured' },
])('%j', ({ signal, ...known }) => {
  const { tone, shape, label_code } = signalOf({
    ...nothing,
    idle: known.lastSession ?? null,
    ...known,
  });
  expect(`${tone} ${shape} ${label_code}`).toBe(signal);
});

test.each<Partial<Standing> & { reasons: string; isGrave?: boolean }>([
  { form: -30.1, reasons: 'overtraining', isGrave: true },
  { form: -30, reasons: 'fatigued' },
  { form: -20, reasons: '' },
  { readiness: 'rest', form: -21, reasons: 'low_recovery fatigued', isGrave: true },
  { readiness: 'caution', reasons: '' },
  { soreness: [4, 5, 4], reasons: 'soreness_streak' },
  { soreness: [4, 3, 5], reasons: '' },
  { soreness: [4, null, 5], reasons: '' },
  { isBehindOnPlan: true, reasons: 'behind_on_plan' },
  { lastEntry: 7, lastCheckIn: 3, reasons: 'no_diary_7d no_check_in_3d' },
  { lastEntry: 6, lastCheckIn: 2, reasons: '' },
])('%j', ({ reasons, isGrave = false, ...known }) => {
  const standing = { ...nothing, ...known };
  expect(reasonsOf(standing).join(' ')).toBe(reasons);
  expect(isCritical(standing)).toBe(isGrave);
});
