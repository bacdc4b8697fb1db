import { fireEvent, screen } from '@testing-library/react';
import { useState } from 'react';
import { i18n } from '@/i18n';
import { renderInApp } from '@/testing/render';
import { decimalNumber, type NumberFormat, signedNumber, wholeNumber } from '@/ui/numberFormats';
import { NumberField } from './NumberField';

let reported: (number | null)[];

function Field(props: { format?: NumberFormat; start?: number; max?: number }) {
  const [value, setValue] = useState<number | null>(props.start ?? null);
  const change = (next: number | null) => {
    reported.push(next);
    setValue(next);
  };
  return (
    <>
      <NumberField label="Distance" {...props} value={value} onChange={change} />
      <button type="button" onClick={() => setValue((value ?? 0) + 1)}>
        more
      </button>
    </>
  );
}

const field = () => screen.getByLabelText<HTMLInputElement>('Distance');
const type = (value: string) => fireEvent.change(field(), { target: { value } });
beforeEach(() => {
  reported = [];
});

test.each([
  { text: '12,5', shown: '12,5', number: 12.5, left: '12,5' },
  { text: '12.', shown: '12.', number: 12, left: '12' },
  { text: '05.50', shown: '05.50', number: 5.5, left: '5.5' },
  { text: '1.2,3 km', shown: '1.23', number: 1.23, left: '1.23' },
  { text: '-3e2x', shown: '32', number: 32, left: '32' },
  { text: '.', shown: '.', number: null, left: '' },
  { text: 'abc', shown: '', number: null, left: '' },
  { format: signedNumber, text: '-3,5', shown: '-3,5', number: -3.5, left: '-3,5' },
  { format: signedNumber, text: '-', shown: '-', number: null, left: '' },
  { format: wholeNumber, text: '12a3', shown: '123', number: 123, left: '123' },
  { format: wholeNumber, text: '120,6', shown: '120,6', number: 121, left: '121' },
  { format: wholeNumber, text: '1.200', shown: '1.200', number: 1200, left: '1200' },
  { format: wholeNumber, text: '1 200,5 m', shown: '1200,5', number: 1201, left: '1201' },
  { format: wholeNumber, max: 99, text: '007', shown: '007', number: 7, left: '7' },
  { format: wholeNumber, max: 99, text: '100', shown: '100', number: 99, left: '99' },
])('"$text" shows "$shown", is $number and is left as "$left"', async (row) => {
  const { text, shown, number, left, format = decimalNumber, max } = row;
  await renderInApp(<Field format={format} max={max} />);
  type('7');
  type(text);
  expect(field().value).toBe(shown);
  expect(reported).toEqual([7, number]);
  fireEvent.blur(field());
  expect(field().value).toBe(left);
});

test('what is typed at once replaces the number and stays', async () => {
  await renderInApp(<Field start={7} />);
  const selection = () => [field().selectionStart, field().selectionEnd];
  field().focus();
  expect(selection()).toEqual([0, 1]);
  type('2');
  await new Promise((resolve) => setTimeout(resolve));
  expect(selection()).toEqual([1, 1]);
});

test('a value set elsewhere takes the place of what was typed', async () => {
  await renderInApp(<Field start={0} />);
  expect(field().value).toBe('0');
  type('5.0');
  expect(field().value).toBe('5.0');
  fireEvent.click(screen.getByText('more'));
  expect(field().value).toBe('6');
});

test('a stored number has the mark of the language', async () => {
  await i18n.changeLanguage('de');
  await renderInApp(<Field start={7.5} />);
  expect(field().value).toBe('7,5');
  fireEvent.click(screen.getByText('more'));
  expect(field().value).toBe('8,5');
  await i18n.changeLanguage('en');
});
