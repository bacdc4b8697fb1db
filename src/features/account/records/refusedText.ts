import type { RefusedChange } from '@/data/storage/pendingChange';
import { formatDate } from '@/shared/dateFormat';
import { isSilent } from './fieldTexts';
import { reasonText } from './reasonText';
import { fieldLabel, fieldValue, kindName, namesIn, type TextContext } from './recordTexts';
import { weekTexts } from './weekTexts';

export interface RefusedText {
  /** "Diary entry · Klára Nováková · Jan 10, 2026" */
  title: string;
  reason: string;
  fields: { label: string; value: string }[];
}

/** What says nothing without the record that it stood in. */
const besides: ReadonlySet<string> = new Set(['stance', 'sort_order']);

export function refusedText(
  context: TextContext,
  { type, day, reason, data, timestamp, about = {} }: RefusedChange,
): RefusedText {
  const { t } = context;
  const date = formatDate(day ?? timestamp);
  const members = fieldValue(context, type, 'athlete_ids', about);
  // Whoever has left a start list may be known here by the bib alone.
  const bib = about.bib_number && t('events.startListImport.bib', { bib: about.bib_number });
  return {
    title: [kindName(t, type), ...namesIn(context, type, about), members, bib, date]
      .filter(Boolean)
      .join(' · '),
    reason: reasonText(t, reason),
    fields: Object.keys(data)
      .filter((field) => !isSilent(field) && !besides.has(field))
      .map((field) => ({
        label: fieldLabel(t, type, field),
        value:
          field === 'weeks' ? weekTexts(context, data, {}) : fieldValue(context, type, field, data),
      }))
      .filter(({ value }) => value && value !== date),
  };
}
