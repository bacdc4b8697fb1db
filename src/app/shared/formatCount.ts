import { i18n } from '@/i18n';

const formatters = new Map<string, Intl.NumberFormat>();

/** A whole number with its digits in groups, as the language writes them: "1,250". */
export function formatCount(count: number): string {
  const language = i18n.language || 'en';
  const formatter = formatters.get(language) ?? new Intl.NumberFormat(language);
  formatters.set(language, formatter);
  return formatter.format(count);
}
