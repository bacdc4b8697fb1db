import type { TextKey } from '@/i18n/textKey';
import { parseDecimalInput } from '@/shared/parseDecimalInput';

/** Degrees Celsius. */
export const TEMPERATURE_RANGE = { min: 35, max: 42 };

/** Number fields of browsers let letters and signs through. */
export const onlyDecimal = (text: string) => text.replace(/[^\d.,]/g, '');

/** What is wrong with a typed temperature; the text takes the range. */
export function temperatureProblem(text: string): TextKey | undefined {
  if (text === '') return 'common.required';
  const temperature = parseDecimalInput(text);
  if (temperature === null) return 'common.invalidNumber';
  const { min, max } = TEMPERATURE_RANGE;
  return temperature < min || temperature > max ? 'cycle.bbt.invalidRange' : undefined;
}
