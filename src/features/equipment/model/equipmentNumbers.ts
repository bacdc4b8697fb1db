import { parseDecimalInput } from '@/shared/parseDecimalInput';

/** What a text field holds; an empty one is null. */
export type InputParseResult =
  { ok: true; value: number | null } | { ok: false; reason: 'not_a_number' | 'out_of_range' };

export const SERVICE_INTERVAL_MAX = 1_000_000;
/** Millimetres. */
export const CORRECTION_CLICK_MIN = 0.1;
export const CORRECTION_CLICK_MAX = 99.99;
export const CORRECTION_CLICK_DECIMALS = 2;

const notANumber = { ok: false, reason: 'not_a_number' } as const;
const outOfRange = { ok: false, reason: 'out_of_range' } as const;
const nothing = { ok: true, value: null } as const;

/** Rounds from one service to the next: digits alone, as "2 000" too. */
export function parseServiceIntervalInput(text: string): InputParseResult {
  const digits = text.replace(/\s/g, '');
  if (!/^\d*$/.test(digits)) return notANumber;
  const value = Number(digits);
  if (value === 0) return nothing;
  return value > SERVICE_INTERVAL_MAX ? outOfRange : { ok: true, value };
}

/** Millimetres of a sight click, with a comma or a point. */
export function parseCorrectionClickInput(text: string): InputParseResult {
  const typed = text.replace(/\s/g, '').replaceAll(',', '.');
  if (!typed) return nothing;
  const value = /^[+-]?(\d+\.?\d*|\.\d+)$/.test(typed) ? Number(typed) : Number.NaN;
  if (!Number.isFinite(value)) return notANumber;
  if (value === 0) return nothing;
  if (value < CORRECTION_CLICK_MIN || value > CORRECTION_CLICK_MAX) return outOfRange;
  const parts = 10 ** CORRECTION_CLICK_DECIMALS;
  return { ok: true, value: Math.round(value * parts) / parts };
}

/** A price as people write it: "12,50", "€ 1 250" or "1.250,00". Null when it has no number. */
export function parseCostInput(text: string): number | null {
  const typed = text.replace(/^\D*?(?=[+-]?[.,]?\d)/, '').replace(/\s/g, '');
  const hasBoth = typed.includes(',') && typed.includes('.');
  // Only the last one parts the cents, and nobody pays thousandths.
  const isWhole = /^[+-]?\d{1,3}([.,]\d{3})+(?!\d)/.test(typed) && !hasBoth;
  return parseDecimalInput(typed.replace(isWhole ? /[.,]/g : /[.,](?=.*[.,])/g, ''));
}
