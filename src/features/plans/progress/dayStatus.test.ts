import { makePlanCompletion, makePlannedSession } from '@/testing/factories';
import type { CompletionStatus } from '../model/planCompletion';
import { dayStatus } from './dayStatus';

test.each<[logs: (CompletionStatus | null)[], status: string]>([
  [['skipped', 'skipped'], 'skipped'],
  [['completed', 'skipped'], 'completed'],
  [['completed', null], 'partial'],
  [['skipped', 'partial'], 'partial'],
  [['skipped', null], 'past'],
  [['rescheduled'], 'past'],
  [[], 'past'],
])('a past day whose sessions were logged as %j is %s', (logs, status) => {
  const sessions = logs.map((_, index) => makePlannedSession({ id: `${index}` }));
  const logOf = (id: string) => {
    const logged = logs[Number(id)];
    return logged && makePlanCompletion({ status: logged });
  };
  expect(dayStatus('2026-01-09', sessions, logOf, '2026-01-10')).toBe(status);
});

test.each([
  ['2026-01-10', 'today'],
  ['2026-01-11', 'upcoming'],
])('%s without a log is %s', (day, status) => {
  expect(dayStatus(day, [makePlannedSession()], () => null, '2026-01-10')).toBe(status);
});
