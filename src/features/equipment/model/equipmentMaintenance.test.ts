import { makeEquipmentMaintenance } from '@/testing/factories';
import { daysUntilDue, isMaintenanceOverdue, nextDueRecord } from './equipmentMaintenance';

const due = (next_due_date: string | null) => makeEquipmentMaintenance({ next_due_date });

test.each([
  [null, null, false],
  ['', null, false],
  ['2026-00-10', null, true],
  ['2026-03-27', -1, true],
  ['2026-03-28', 0, false],
  // Summer time begins between the two.
  ['2026-04-01', 4, false],
])('a service due on %s is %s days away on 28 March', (day, days, isOverdue) => {
  const today = '2026-03-28';
  expect([daysUntilDue(due(day), today), isMaintenanceOverdue(due(day), today)]).toEqual([
    days,
    isOverdue,
  ]);
});

test('the earliest due date counts, until a later service of that kind was done', () => {
  const service = (service_type: string, service_date: string, next_due_date: string | null) =>
    makeEquipmentMaintenance({ service_type, service_date, next_due_date });
  const cleaning = service('Cleaning', '2026-01-10', '2026-03-01');
  const trigger = service('Trigger', '2026-02-10', '2026-05-01');
  const cleaned = service('cleaning ', '2026-03-04', null);
  expect(nextDueRecord([trigger, cleaning], '2026-03-04')).toBe(cleaning);
  expect(nextDueRecord([trigger, cleaning, cleaned], '2026-03-04')).toBe(trigger);
  // Booked, and not done yet.
  expect(nextDueRecord([trigger, cleaning, cleaned], '2026-03-03')).toBe(cleaning);
  expect(nextDueRecord([cleaned], '2026-03-04')).toBeNull();
});
