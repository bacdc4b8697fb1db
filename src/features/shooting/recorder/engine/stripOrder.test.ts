import { blankTarget } from './recorderTarget';
import { stripOrder } from './stripOrder';

test('the newest target comes first, also within a minute', () => {
  const at = (sessionId: string, time: string, date?: string) => ({
    ...blankTarget(sessionId),
    time,
    date,
  });
  const targets = [
    at('yesterday', '18:00', '2026-01-10'),
    at('first', '09:00', '2026-01-11'),
    at('second', '09:00', '2026-01-11'),
    at('unsaved', '09:00'),
  ];
  const order = stripOrder(targets, '2026-01-11').map(({ target }) => target.sessionId);
  expect(order).toEqual(['unsaved', 'second', 'first', 'yesterday']);
});
