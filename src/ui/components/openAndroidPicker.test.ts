/*
 * Checks what `openAndroidPicker` does around the system's dialog, which is mocked: a failure is
 * logged without a picked value, and button colours are passed on only where they stand out.
 */
import { Appearance } from 'react-native';
import { askForDateTime } from '@/platform/dateTimePicker';
import { logger } from '@/shared/logger';
import { openAndroidPicker } from './openAndroidPicker';

jest.mock('@/platform/dateTimePicker');
const ask = jest.mocked(askForDateTime);

test('a dialog that cannot open leaves the value and a line in the log', async () => {
  const warn = jest.spyOn(logger, 'warn');
  const error = new Error('no activity');
  ask.mockRejectedValue(error);
  const onPicked = jest.fn();
  openAndroidPicker({ mode: 'time', onPicked, source: 'ClockScreen' });
  // The function returns no promise to await; this one turn of the microtask queue lets its
  // rejection handler run first.
  await Promise.resolve();
  expect(warn.mock.calls).toEqual([['[ClockScreen] Android picker failed to open', 'time', error]]);
  expect(onPicked).not.toHaveBeenCalled();
});

// The same two colours are offered in both schemes; the undefined one is what must be dropped.
test.each([
  { scheme: 'dark', positiveColor: '#E6F54A', negativeColor: undefined },
  { scheme: 'light', positiveColor: undefined, negativeColor: '#666666' },
] as const)('on a $scheme dialog only readable colours are used', ({ scheme, ...colors }) => {
  jest.spyOn(Appearance, 'getColorScheme').mockReturnValue(scheme);
  // Null is the answer of a cancelled dialog, so `onPicked` plays no part here.
  ask.mockResolvedValue(null);
  openAndroidPicker({
    mode: 'date',
    onPicked: () => {},
    positiveColor: '#E6F54A',
    negativeColor: '#666666',
  });
  expect(ask).toHaveBeenLastCalledWith(expect.objectContaining(colors));
});
