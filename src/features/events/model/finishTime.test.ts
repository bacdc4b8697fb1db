import { isDoubtfullyShort, isNoFinishTime, parseFinishTime } from './finishTime';

test.each<[string, number | null]>([
  ['1:05.3', 65_300],
  [' 1:05,5 ', 65_500],
  ['1,05', 1050],
  ['1:05.123', 65_123],
  ['1:5', 65_000],
  ['75', 75_000],
  ['999:59.999', 59_999_999],
  ['25:00:00', 90_000_000],
  ['1:2:3', 3_723_000],
  ...['', '100', '1:60', '1:60:00', '1000:00', '1:2:3:4', ':30', '1:30.', '1:30.1234', '1: 05'].map(
    (text): [string, null] => [text, null],
  ),
  ['-1:00', null],
  ['1,5:05', null],
])('the finish time "%s" reads as %s ms', (text, ms) => {
  expect(parseFinishTime(text)).toBe(ms);
});

test('a form takes a day for a slip', () => {
  const refused = ['24:59:3', '24:59:3.5', '1:75', 'x', '24:59.3', '1:02:03', '1:5', ' ', ''];
  expect(refused.filter(isNoFinishTime)).toEqual(['24:59:3', '24:59:3.5', '1:75', 'x']);
});

test('minutes written with a point or a comma are doubted, whole seconds and colons are not', () => {
  const doubted = ['25.05', '25,05', '25.5', '25', '25:05', '0:25.5', '75.5', '25.', ''].filter(
    isDoubtfullyShort,
  );
  expect(doubted).toEqual(['25.05', '25,05', '25.5']);
});
