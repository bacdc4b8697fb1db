import type { CompletionStatus } from '@/features/plans/model/planCompletion';
import { i18n } from '@/i18n';
import {
  makeAthlete,
  makeAthleteAvailability,
  makeEvent,
  makePlanCompletion,
  makePlannedSession,
  makeTrainingPlan,
  makeTrainingWeek,
} from '@/testing/factories';
import { inTimeZones } from '@/testing/inTimeZones';
import { darkColors } from '@/ui/theme/tokens';
import { type HomeRecords, itemsWithRoom, recentItems, upcomingItems } from './upcomingItems';

const look = { t: i18n.t, colors: darkColors };
const nothing: HomeRecords = {
  events: [],
  athletes: [],
  trainingPlans: [],
  planCompletions: [],
  athleteAvailabilities: [],
};
const upcoming = (records: Partial<HomeRecords>, today: string) =>
  upcomingItems({ ...nothing, ...records }, today, look);

const eventOn = (event_date: string) => makeEvent({ id: event_date, event_date });
const klara = makeAthlete({ birth_date: null });

inTimeZones(() => {
  test('events are upcoming from today to the fifth day from now, and recent for two days', () => {
    const events = [
      '03-31',
      '04-01',
      '03-30',
      '03-29',
      '03-26',
      '03-28',
      '03-27',
      '04-03',
      '04-04',
    ];
    const stored = events.map((day) => eventOn(`2026-${day}`));
    const days = (items: { date: string }[]) => items.map(({ date }) => date.slice(5));
    // The clocks change on 29 March in Europe.
    expect(days(upcoming({ events: stored }, '2026-03-29'))).toEqual([
      '03-29',
      '03-30',
      '03-31',
      '04-01',
      '04-03',
    ]);
    expect(days(recentItems(stored, '2026-03-29', look))).toEqual(['03-28', '03-27']);
  });

  test.each([
    { born: '2004-01-10', today: '2026-01-10', date: '2026-01-10', turns: 'Turns 22' },
    { born: '2004-01-15', today: '2026-01-10', date: '2026-01-15', turns: 'Turns 22' },
    { born: '2004-01-16', today: '2026-01-10' },
    { born: '2004-01-09', today: '2026-01-10' },
    { born: '2004-01-02', today: '2025-12-31', date: '2026-01-02', turns: 'Turns 22' },
    { born: '2004-12-31', today: '2025-12-31', date: '2025-12-31', turns: 'Turns 21' },
    { born: '2004-02-29', today: '2026-02-26', date: '2026-03-01', turns: 'Turns 22' },
    { born: '2004-02-29', today: '2028-02-26', date: '2028-02-29', turns: 'Turns 24' },
    { born: '2004-02-29', today: '2028-03-01' },
    { born: '', today: '2026-01-10' },
  ])('born on $born: on $today the next birthday is $date', ({ born, today, date, turns }) => {
    const guest = makeAthlete({ birth_date: born, lastname: '', is_guest: true });
    const shown = date && { date, subtitle: turns, title: 'Klára' };
    expect(upcoming({ athletes: [guest] }, today)).toMatchObject(shown ? [shown] : []);
  });
});

// Each plan has one session, on the Monday and on the Wednesday of its only week.
const planFrom = (start_date: string, session: Parameters<typeof makePlannedSession>[0]) =>
  makeTrainingPlan({
    id: `plan of ${start_date}`,
    start_date,
    end_date: start_date,
    weeks: [makeTrainingWeek({ plannedSessions: [makePlannedSession(session)] })],
  });
const monday = planFrom('2026-01-12', { id: 'monday', day_of_week: 1, title: 'Hills' });
const wednesday = planFrom('2026-01-14', { id: 'wednesday', day_of_week: 3 });

test('a planned session leads to the plan that it is in', () => {
  const records = { athletes: [klara], trainingPlans: [monday, wednesday] };
  expect(upcoming(records, '2026-01-10')).toMatchObject([
    { title: 'Hills', subtitle: 'Klára Nováková', data: { planId: monday.id } },
    { date: '2026-01-14', color: '#3B82F6', data: { planId: wednesday.id } },
  ]);
});

test.each<[CompletionStatus, number]>([
  ['completed', 0],
  ['partial', 1],
  ['skipped', 1],
])('a %s session is listed %d times', (status, times) => {
  const completion = makePlanCompletion({ planned_session_id: 'monday', status });
  const records = {
    athletes: [klara],
    trainingPlans: [monday],
    planCompletions: [completion],
  };
  expect(upcoming(records, '2026-01-10')).toHaveLength(times);
});

test('whoever is ill has nothing to do before the day of the return', () => {
  const illness = makeAthleteAvailability({ starts_on: '2026-01-09', ends_on: '2026-01-13' });
  const records = {
    ...{ athletes: [klara], trainingPlans: [monday, wednesday] },
    athleteAvailabilities: [illness],
  };
  expect(upcoming(records, '2026-01-10').map(({ date }) => date)).toEqual(['2026-01-14']);
});

test('whoever has left has no sessions to come', () => {
  const left = { ...klara, archived_at: '2026-01-09T12:00:00Z' };
  expect(upcoming({ athletes: [left], trainingPlans: [monday] }, '2026-01-10')).toEqual([]);
});

test('a camp is upcoming until its last day, and recent from there', () => {
  const camp = makeEvent({ event_date: '2026-01-10', end_date: '2026-01-14' });
  const shownOn = (today: string) =>
    [upcoming({ events: [camp] }, today), recentItems([camp], today, look)].map(
      ([item]) => item?.date,
    );
  expect(shownOn('2026-01-05')).toEqual(['2026-01-10', undefined]);
  expect(shownOn('2026-01-13')).toEqual(['2026-01-13', undefined]);
  expect(shownOn('2026-01-14')).toEqual(['2026-01-14', undefined]);
  expect(shownOn('2026-01-16')).toEqual([undefined, '2026-01-14']);
  expect(shownOn('2026-01-17')).toEqual([undefined, undefined]);
});

test('tomorrow’s race has room beside the sessions of the whole squad', () => {
  const athletes = Array.from({ length: 8 }, (_, index) => makeAthlete({ id: `${index}` }));
  const trainingPlans = athletes.map(({ id }) => ({
    ...planFrom('2026-01-12', { id: `run of ${id}`, day_of_week: 1 }),
    id: `plan of ${id}`,
    athlete_id: id,
  }));
  const events = [eventOn('2026-01-13')];
  const items = upcoming({ athletes, trainingPlans, events }, '2026-01-12');
  expect(itemsWithRoom(items, 3).map(({ type }) => type)).toEqual(['planned', 'planned', 'event']);
});

test('of one day the event comes first, then the session, then the birthday', () => {
  const records = {
    athletes: [makeAthlete({ birth_date: '2004-01-12' })],
    events: [eventOn('2026-01-13'), { ...eventOn('2026-01-12'), is_derived: true }],
    trainingPlans: [monday],
  };
  expect(upcoming(records, '2026-01-10')).toMatchObject([
    { type: 'event', date: '2026-01-12', badge: 'Competition', derived: true },
    { type: 'planned' },
    { type: 'birthday' },
    { type: 'event', date: '2026-01-13', derived: false },
  ]);
});
