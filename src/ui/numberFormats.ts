import { numberForField } from '@/shared/formatNumber';
import { parseDecimalInput } from '@/shared/parseDecimalInput';

/** How a field reads and writes its numbers. */
export interface NumberFormat {
  /** The text without what can't belong to it: browsers let every character through. */
  clean: (text: string) => string;
  read: (text: string) => number | null;
  write: (value: number) => string;
  /** Of the keyboard; a text where the number keys lack a sign that is needed. */
  inputMode: 'decimal' | 'numeric' | 'text';
}

/** Digits with one comma or point. */
function cleanDecimal(text: string): string {
  const [whole = '', ...rest] = text.replace(/[^\d.,]/g, '').split(/([.,])/);
  const [mark = '', ...fraction] = rest;
  return whole + mark + fraction.join('').replace(/[.,]/g, '');
}

export const decimalNumber: NumberFormat = {
  clean: cleanDecimal,
  read: parseDecimalInput,
  write: numberForField,
  inputMode: 'decimal',
};

/** The only one that may be negative. */
export const signedNumber: NumberFormat = {
  ...decimalNumber,
  clean: (text) => (/^\s*[-−]/.test(text) ? '-' : '') + cleanDecimal(text),
  inputMode: 'text',
};

/** Rounds what was typed with a fraction. A mark before three last digits groups them: "1.200" is 1200. */
export const wholeNumber: NumberFormat = {
  ...decimalNumber,
  clean: (text) => text.replace(/[^\d.,]/g, ''),
  read: (text) => {
    const number = parseDecimalInput(text.replace(/[.,](?=\d{3}(?!\d))/g, ''));
    return number === null ? null : Math.round(number);
  },
  inputMode: 'numeric',
};
