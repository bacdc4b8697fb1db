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

test('the earliest due date counts, whatever was done later', () => {
  const services = [due(null), due('2026-05-01'), due('2025-05-01')];
  expect(nextDueRecord(services)).toBe(services[2]);
  expect(nextDueRecord([due(null)])).toBeNull();
});
