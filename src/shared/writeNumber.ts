import type { Language } from '@/i18n/languages';

interface Signs {
  decimal: string;
  /** Between groups of three digits. */
  group: string;
  /** With the blank before it. */
  percent: string;
  /** Polish leaves four digits together. */
  fewestGrouped: number;
}

/**
 * By hand, since `Intl.NumberFormat` costs the start some ten milliseconds, and Android's engine writes
 * some languages otherwise than browsers do.
 */
const signs: Record<Language, Signs> = {
  en: { decimal: '.', group: ',', percent: '%', fewestGrouped: 4 },
  cs: { decimal: ',', group: '\u00a0', percent: '\u00a0%', fewestGrouped: 4 },
  de: { decimal: ',', group: '.', percent: '\u00a0%', fewestGrouped: 4 },
  pl: { decimal: ',', group: '\u00a0', percent: '%', fewestGrouped: 5 },
  fr: { decimal: ',', group: '\u202f', percent: '\u202f%', fewestGrouped: 4 },
};

const signsOf = (language: string) => signs[language as Language] ?? signs.en;

export const decimalMarkOf = (language: string) => signsOf(language).decimal;

/** With as many decimals as the number has, or exactly so many. */
export function writeNumber(value: number, language: string, decimals?: number): string {
  const plain = decimals === undefined ? String(value) : value.toFixed(decimals);
  const { decimal, group, fewestGrouped } = signsOf(language);
  const [whole = '', fraction] = plain.split('.');
  const isGrouped = whole.replace('-', '').length >= fewestGrouped;
  const grouped = isGrouped ? whole.replace(/\d(?=(\d{3})+$)/g, `$&${group}`) : whole;
  return fraction === undefined ? grouped : grouped + decimal + fraction;
}

/** Of 7.5 hours: "7.5h", in all languages but English with a blank. */
export function writeQuantity(
  value: number,
  unit: string,
  language: string,
  decimals?: number,
): string {
  const blank = signsOf(language) === signs.en ? '' : '\u00a0';
  return writeNumber(value, language, decimals) + blank + unit;
}

/** Of 85: "85%" or "85 %". */
export function writePercent(value: number, language: string, decimals?: number): string {
  return writeNumber(value, language, decimals) + signsOf(language).percent;
}
