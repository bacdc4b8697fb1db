import { makePlanCompletion, makePlannedSession } from '@/testing/factories';
import { getDayCompliance, getDaysLate, getSessionCompliance } from './compliance';
import type { CompletionStatus, PlanCompletion } from './planCompletion';
import type { PlannedSession } from './trainingPlan';

const anHour: Partial<PlannedSession> = { distance_km: null, duration_minutes: 60 };
const sixKm: Partial<PlannedSession> = { distance_km: 6, duration_minutes: 60 };
const minutes = (actual_duration_minutes: number | null) => ({ actual_duration_minutes });
const km = (actual_distance_km: number) => ({ actual_distance_km, actual_duration_minutes: 1 });

const complianceOf = (
  planned: Partial<PlannedSession>,
  logged: Partial<PlanCompletion> | null,
  isPast = true,
  isExcused = false,
) =>
  getSessionCompliance(
    makePlannedSession(planned),
    logged && makePlanCompletion({ actual_distance_km: null, status: 'completed', ...logged }),
    { isPast, isExcused },
  );

test.each([
  [anHour, minutes(48), 'completed'],
  [anHour, minutes(72), 'completed'],
  [anHour, minutes(47), 'partial'],
  [anHour, minutes(30), 'partial'],
  [anHour, minutes(29), 'off'],
  [anHour, minutes(73), 'partial'],
  [anHour, minutes(90), 'partial'],
  [anHour, minutes(91), 'off'],
  [anHour, minutes(0), 'off'],
  [anHour, minutes(null), 'completed'],
  [sixKm, km(4.8), 'completed'],
  [sixKm, km(4.7), 'partial'],
  [{ distance_km: 0, duration_minutes: 60 }, minutes(5), 'completed'],
  [anHour, { ...minutes(60), status: 'partial' as const }, 'partial'],
  [anHour, { ...minutes(20), status: 'partial' as const }, 'off'],
])('of %j, %j is %s', (planned, logged, status) => {
  expect(complianceOf(planned, logged)).toBe(status);
});

test.each<[logged: CompletionStatus | null, past: string, toCome: string]>([
  [null, 'missed', 'pending'],
  ['pending', 'missed', 'pending'],
  ['skipped', 'missed', 'missed'],
  ['rescheduled', 'pending', 'pending'],
])('logged as %s it is %s, and %s while its day is not over', (status, past, toCome) => {
  const logged = status && { status };
  expect(complianceOf(anHour, logged)).toBe(past);
  expect(complianceOf(anHour, logged, false)).toBe(toCome);
});

test.each<[logged: CompletionStatus | null, status: string]>([
  [null, 'excused'],
  ['skipped', 'excused'],
  ['completed', 'completed'],
])('logged as %s on a day of illness it is %s', (logged, status) => {
  expect(complianceOf(anHour, logged && { status: logged, ...minutes(60) }, true, true)).toBe(
    status,
  );
});

test('the worst session decides a day, and rest none', () => {
  const session = (id: string) => makePlannedSession({ id, ...anHour });
  const rest = makePlannedSession({ id: 'rest', session_type: 'recovery_rest' });
  const logs = new Map([
    ['done', makePlanCompletion({ ...minutes(60), status: 'completed' })],
    ['half', makePlanCompletion({ ...minutes(60), status: 'partial' })],
  ]);
  const dayOf = (isPast: boolean, ...sessions: PlannedSession[]) =>
    getDayCompliance(sessions, (id) => logs.get(id), isPast);
  expect(dayOf(true, rest)).toBeNull();
  expect(dayOf(false, rest, session('done'))).toBe('completed');
  expect(dayOf(false, session('done'), session('open'))).toBe('pending');
  expect(dayOf(false, session('half'), session('open'))).toBe('partial');
  expect(dayOf(true, session('open'), session('half'))).toBe('missed');
});

test.each([
  ['2025-03-03', '2025-03-06', 3],
  ['2025-03-29', '2025-03-31', 2],
  ['2025-03-03', '2025-03-03', null],
  ['2025-03-03', '2025-03-01', null],
  ['', '2025-03-06', null],
])('planned on %s and trained on %s is %s days late', (date, completed_date, days) => {
  expect(getDaysLate(date, { status: 'completed', completed_date })).toBe(days);
  expect(getDaysLate(date, { status: 'skipped', completed_date })).toBeNull();
});
