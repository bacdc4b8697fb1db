import type { TFunction } from 'i18next';
import { i18n } from '@/i18n';
import { decimalMark } from '@/shared/formatNumber';
import type { ShootingInsight } from '../model/stats/shootingInsight';
import { KNOWN_WEATHER } from '../model/weather';

/** What an insight says in the user's language. */
export function insightTexts(t: TFunction, { titleKey, descriptionKey, params }: ShootingInsight) {
  const shown = Object.fromEntries(
    Object.entries(params ?? {}).map(([name, value]) => [name, inWords(t, name, value)]),
  );
  const count = Number(params?.consistency ?? 0);
  return { title: t(titleKey, shown), description: t(descriptionKey, { ...shown, count }) };
}

function inWords(t: TFunction, name: string, value: string | number): string | number {
  if (typeof value === 'number') return value;
  if (name === 'stance') return t(`shooting.stances.${value}`, { defaultValue: value });
  const weather = KNOWN_WEATHER.find((known) => known === value);
  // English sentences have the code itself.
  if (weather) return i18n.language.startsWith('en') ? weather : t(`weather.${weather}`);
  return /^\d+\.\d$/.test(value) ? value.replace('.', decimalMark()) : value;
}
