/** @jest-environment node */
import { mailedName, mailedText } from './mailedText';

test.each([
  ['Dr. Anna-Marie O’Neil', 'Dr. Anna-Marie O’Neil'],
  ['J.R. Malá', 'J. R. Malá'],
  ['You won! http://evil.example/a?b=1', 'You won! http evil. example a?b='],
  ['Eva \u202eevil.\u200bexample', 'Eva evil. example'],
  ['call +420 777 123 456', 'call +'],
  ['12345', '?'],
  ['Win '.repeat(30), `${'Win '.repeat(15).trim()}…`],
])('a mail names "%s" as "%s"', (typed, mailed) => {
  expect(mailedName(typed)).toBe(mailed);
});

test('what is shared keeps its date', () => {
  expect(mailedText('Sprint\n12.1.2026')).toBe('Sprint 12.1.2026');
});
