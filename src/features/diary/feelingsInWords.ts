import type { TFunction } from 'i18next';
import { formatNumber } from '@/shared/formatNumber';
import { FEELINGS } from './model/feelings';

type Feelings = { [Field in (typeof FEELINGS)[number]['field']]?: number | null } & {
  sleep_hours?: number | null;
};

/** For screen readers: "Mood 4/5", "Sleep Hours 7.5"; nothing of what wasn't answered. */
export function feelingsInWords(
  t: TFunction,
  values: Feelings,
  order: readonly (typeof FEELINGS)[number][] = FEELINGS,
): string[] {
  return [
    ...order.flatMap(({ field, label }) =>
      values[field] == null ? [] : `${t(label)} ${values[field]}/5`,
    ),
    ...(values.sleep_hours == null
      ? []
      : [`${t('diary.sleepHours')} ${formatNumber(values.sleep_hours)}`]),
  ];
}
