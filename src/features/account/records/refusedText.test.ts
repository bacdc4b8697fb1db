import { appStore } from '@/data/store/appStore';
import type { AppState } from '@/data/store/useStore';
import { i18n } from '@/i18n';
import { makeAthlete, makePlannedSession, makeTrainingWeek } from '@/testing/factories';
import { refusedText } from './refusedText';

const context = { t: i18n.t, state: appStore.getState() };
const change = { id: 'x', action: 'create', timestamp: '2026-01-10T08:00:00.000Z' } as const;

test('a refused text reads as it was written, without what only the app knows', () => {
  const data = { entry_date: '2026-01-09', title: 'Intervals', mood: 4, sort_order: 0 };
  const text = refusedText(context, {
    ...change,
    type: 'diary_entry',
    day: '2026-01-09',
    reason: 'unauthorized_athlete',
    data,
  });
  expect(text).toEqual({
    title: expect.stringMatching(/^Diary entry · /),
    reason: 'You do not have permission to modify this item',
    fields: [
      { label: 'Title', value: 'Intervals' },
      { label: 'Mood', value: '4/5' },
    ],
  });
});

test('a refused text names whom and what it was about while the user sees them', () => {
  const about = { athlete_id: 'athlete-1', event_id: 'gone', user_id: 'user' };
  const shooting = { ...change, type: 'shooting_session', day: '2026-01-09', data: {}, about };
  const titleWith = (records: Partial<AppState>) =>
    refusedText({ ...context, state: { ...context.state, ...records } }, shooting).title;
  const klara = makeAthlete({ id: 'athlete-1', firstname: 'Klára', lastname: 'Nováková' });
  expect(titleWith({ athletes: [klara] })).toMatch(/^Shooting session · Klára Nováková · Jan 9/);
  expect(titleWith({ athletes: [] })).toMatch(/^Shooting session · Jan 9/);
  const cell = { ...shooting, type: 'zeroing_cell', about: { athlete_ids: ['athlete-1'] } };
  const state = { ...context.state, athletes: [klara] };
  expect(refusedText({ ...context, state }, cell).title).toContain(' · Klára Nováková · ');
});

test('a plan that an older version of the app set aside has its sessions, and a reason', () => {
  const plannedSessions = [makePlannedSession({ title: 'Hills', day_of_week: 4 })];
  const weeks = [makeTrainingWeek({ week_number: 2, plannedSessions })];
  const text = refusedText(context, { ...change, type: 'training_plan', data: { weeks } });
  expect(text.reason).toBe('The server did not accept it.');
  expect(text.fields[0]!.value).toMatch(/^Week 2.*\nWeek 2 · Thu · .*Hills/);
});
