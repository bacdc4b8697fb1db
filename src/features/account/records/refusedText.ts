import { formatDate } from '@/app/shared/dateFormat';
import type { RefusedChange } from '@/data/storage/pendingChange';
import { isSilent } from './fieldTexts';
import { reasonText } from './reasonText';
import { fieldLabel, fieldValue, kindName, type TextContext } from './recordTexts';

export interface RefusedText {
  /** "Diary entry · Jan 10, 2026" */
  title: string;
  reason: string;
  fields: { label: string; value: string }[];
}

export function refusedText(
  context: TextContext,
  { type, day, reason, data, timestamp }: RefusedChange,
): RefusedText {
  const { t } = context;
  const date = formatDate(day ?? timestamp);
  return {
    title: `${kindName(t, type)} · ${date}`,
    reason: reasonText(t, reason),
    fields: Object.keys(data)
      .filter((field) => !isSilent(field) && field !== 'stance')
      .map((field) => ({
        label: fieldLabel(t, type, field),
        value: fieldValue(context, type, field, data),
      }))
      .filter(({ value }) => value && value !== date),
  };
}
