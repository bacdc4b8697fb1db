import { makePlanCompletion, makePlannedSession } from '@/testing/factories';
import type { CompletionStatus } from '../model/planCompletion';
import { planDayMark } from './planDayMark';

const [before, today, after] = ['2026-03-28', '2026-03-29', '2026-03-30'];

test.each<[logged: (CompletionStatus | null)[], day: string, mark: string | null, ill?: boolean]>([
  [[null, 'skipped'], before, null, true],
  [['completed', null], before, 'completed', true],
  [[null], after, 'planned', true],
  [[], before, null],
  [['completed', 'completed'], before, 'completed'],
  [['completed', 'partial'], before, 'partial'],
  [['completed', null], before, 'missed'],
  [['pending'], before, 'missed'],
  [['skipped'], before, null],
  [['completed', null], today, null],
  [['completed'], today, 'completed'],
  [[null], after, 'planned'],
  [['partial', null], after, 'partial'],
])('%j on %s is %s, ill: %s', (logged, day, mark, ill = false) => {
  const sessions = logged.map((_, index) => makePlannedSession({ id: `${index}` }));
  const rest = makePlannedSession({ id: 'rest', session_type: 'recovery_rest' });
  const completionFor = (id: string) => {
    const status = logged[Number(id)];
    return status ? makePlanCompletion({ status }) : null;
  };
  const when = { day, today, isExcusedDay: () => ill };
  expect(planDayMark([...sessions, rest], completionFor, when)).toBe(mark);
});
