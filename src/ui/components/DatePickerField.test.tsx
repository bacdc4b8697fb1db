import { act, fireEvent, screen } from '@testing-library/react';
import type { ComponentProps } from 'react';
import { i18n } from '@/i18n';
import { toDateString } from '@/shared/days';
import { renderInApp } from '@/testing/render';
import { DatePickerField } from './DatePickerField';
import { DatePickerHost } from './DatePickerHost';

async function openField(props: Partial<ComponentProps<typeof DatePickerField>>) {
  const onChange = jest.fn<void, [Date]>();
  await renderInApp(
    <>
      <DatePickerField label="Race" onChange={onChange} {...props} />
      <DatePickerHost />
    </>,
  );
  await press('button', /^Race, /);
  return onChange;
}

const press = (role: string, name: string | RegExp) =>
  act(async () => fireEvent.click(screen.getByRole(role, { name })));

async function type(...keys: string[]) {
  for (const key of keys) {
    await act(async () => fireEvent.keyDown(document.activeElement!, { key }));
  }
}

beforeEach(() => i18n.changeLanguage('en'));

test('a picked day keeps the time of day', async () => {
  const onChange = await openField({ value: new Date(2025, 0, 31, 14, 5) });
  await press('button', 'Next');
  await press('option', 'Feb 20, 2025');
  expect(onChange).not.toHaveBeenCalled();
  await press('button', 'OK');
  expect(onChange.mock.calls).toEqual([[new Date(2025, 1, 20, 14, 5)]]);
  expect(screen.queryByRole('listbox')).toBeNull();
});

test('a birth date is a few taps away', async () => {
  const onChange = await openField({ value: new Date(2025, 2, 31) });
  await press('button', 'March 2025');
  await press('button', 'Previous');
  await press('option', '2004');
  await press('option', 'Feb');
  await press('button', 'OK');
  expect(onChange.mock.calls).toEqual([[new Date(2004, 1, 29)]]);
});

test.each([
  { keys: ['ArrowRight'], day: '2025-02-01' },
  { keys: ['ArrowUp', 'ArrowLeft'], day: '2025-01-23' },
  { keys: ['PageDown'], day: '2025-02-28' },
  { keys: ['PageUp'], day: '2024-12-31' },
  { keys: ['PageUp', 'PageUp'], day: '2024-12-10' },
  { keys: ['PageDown', 'PageDown', 'PageDown'], day: '2025-03-05' },
])('from 31 January $keys and Enter pick $day', async ({ keys, day }) => {
  const onChange = await openField({
    value: new Date(2025, 0, 31),
    minimumDate: new Date(2024, 11, 10, 18),
    maximumDate: new Date(2025, 2, 5, 6),
  });
  await type(...keys, 'Enter');
  expect(onChange.mock.calls.map(([date]) => toDateString(date))).toEqual([day]);
});

test('a day outside the bounds can not be picked', async () => {
  const onChange = await openField({
    value: new Date(2025, 0, 31),
    maximumDate: new Date(2025, 0, 20),
  });
  await press('option', 'Jan 21, 2025');
  await press('button', 'OK');
  expect(onChange.mock.calls).toEqual([[new Date(2025, 0, 20)]]);
});

test.each([
  { language: 'de', typed: '0937', time: '9:37' },
  { language: 'de', typed: '75', time: '7:05' },
  { language: 'de', typed: '2459', time: '4:59' },
  { language: 'en', typed: '0307', time: '15:07' },
  { language: 'en', typed: '1200', time: '12:00' },
  { language: 'en', typed: '2130', time: '21:30' },
])('$typed typed at 14:05 in $language is $time', async ({ language, typed, time }) => {
  await i18n.changeLanguage(language);
  const onChange = await openField({ value: new Date(2025, 0, 31, 14, 5, 9), mode: 'time' });
  await type(...typed, 'Enter');
  const [hour, minute] = time.split(':').map(Number);
  expect(onChange.mock.calls).toEqual([[new Date(2025, 0, 31, hour, minute)]]);
});

test('date and time are asked for one after the other', async () => {
  const onChange = await openField({ value: new Date(2025, 0, 31, 14, 5), mode: 'datetime' });
  await type('ArrowLeft', 'Enter');
  await press('option', '09AM');
  await press('option', '30');
  await press('button', 'OK');
  expect(onChange.mock.calls).toEqual([[new Date(2025, 0, 30, 9, 30)]]);
});

test('cancelling either dialog changes nothing', async () => {
  const onChange = await openField({ value: new Date(2025, 0, 31, 14, 5), mode: 'datetime' });
  await press('button', 'Cancel');
  expect(screen.queryByRole('listbox')).toBeNull();
  await press('button', /^Race, /);
  await type('ArrowLeft', 'Enter', 'ArrowUp', 'Escape');
  expect(screen.queryByRole('listbox')).toBeNull();
  expect(onChange).not.toHaveBeenCalled();
});

test('an invalid date shows as none and opens the dialog at now', async () => {
  const onChange = await openField({ value: new Date('?'), placeholder: 'Choose' });
  expect(screen.getByText('Choose')).toBeTruthy();
  await press('button', 'OK');
  const secondsAgo = (Date.now() - onChange.mock.calls[0]![0].getTime()) / 1000;
  expect(secondsAgo).toBeLessThan(90);
});

test('a disabled field stays closed', async () => {
  await openField({ disabled: true });
  expect(screen.queryByRole('listbox')).toBeNull();
});
