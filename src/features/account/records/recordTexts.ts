import type { TFunction } from 'i18next';
import { findRecord, recordDay } from '@/data/recordDay';
import type { AppState } from '@/data/store/useStore';
import { athleteName } from '@/features/athletes/model/athleteName';
import type { TextKey } from '@/i18n/textKey';
import { readField } from '@/server/recordDifferences';
import { formatDate } from '@/shared/dateFormat';
import { formatNumber } from '@/shared/formatNumber';
import { kindOfType } from '@/shared/recordKinds';
import { fieldText, isSilent } from './fieldTexts';

export type Row = Record<string, unknown>;

/** Where texts look up what records refer to. */
export interface TextContext {
  t: TFunction;
  state: AppState;
}

/** "Diary entry"; a kind that only a newer version knows is an item like any other. */
export const kindName = (t: TFunction, type: string): string =>
  t(`records.kinds.${type}` as TextKey, { defaultValue: t('records.kinds.other') });

const named = ['athlete', 'equipment', 'team', 'event'];

/** What tells a record from others of its kind: "Intervals · Klára Nováková · Jan 10, 2026". */
export function recordTitle(context: TextContext, type: string, record: Row): string {
  const day = recordDay(context.state, type, record);
  const names = [ownName(type, record), ...namesIn(context, type, record)];
  return [...new Set([...names, day && formatDate(day)])].filter(Boolean).join(' · ');
}

const ownName = (type: string, record: Row) =>
  type === 'athlete' ? athleteName(record) : String(record.name || record.title || '');

/** Of whom and what the record is about, as far as the user sees them. */
export function namesIn(context: TextContext, type: string, record: Row): string[] {
  const names = named.map((other) => nameOf(context, other, record[`${other}_id`]));
  if (names.some(Boolean)) return names;
  const link = kindOfType.get(type)?.parents[0];
  const parent = link && findRecord(context.state, link.type, record[link.field]);
  return parent ? [ownName(link.type, parent), ...namesIn(context, link.type, parent)] : [];
}

function nameOf({ state }: TextContext, type: string, id: unknown): string {
  const record = findRecord(state, type, id);
  return record ? ownName(type, record) : '';
}

/** A field that no version knows yet goes by its own name: "sleep_score" as "Sleep score". */
export function fieldLabel(t: TFunction, type: string, field: string): string {
  const label = fieldText(type, field)?.label;
  return label ? t(label) : field.charAt(0).toUpperCase() + field.slice(1).replaceAll('_', ' ');
}

/** Empty where the record has no such value. */
export function fieldValue(context: TextContext, type: string, field: string, record: Row): string {
  const value = readField(record, field);
  if (value == null || value === '') return '';
  const link = /^(\w+)_ids?$/.exec(field)?.[1];
  if (link && named.includes(link)) {
    return [value]
      .flat()
      .map((id) => nameOf(context, link, id))
      .filter(Boolean)
      .join(', ');
  }
  const write = fieldText(type, field)?.write;
  const isExpected = typeof value !== 'object' || Array.isArray(value);
  try {
    if (write && isExpected) return write(value as never, context.t, record);
  } catch {
    // Something else than this version expects there.
  }
  return plainText(context.t, value);
}

function plainText(t: TFunction, value: unknown): string {
  if (value == null) return '–';
  if (typeof value === 'number') return formatNumber(value);
  if (typeof value === 'boolean') return t(value ? 'common.yes' : 'common.no');
  if (Array.isArray(value)) return value.map((item) => plainText(t, item)).join(', ');
  if (typeof value !== 'object') return String(value);
  return Object.entries(value)
    .filter(([name]) => !isSilent(name))
    .map(([name, item]) =>
      t('common.labelled', { label: fieldLabel(t, 'detail', name), value: plainText(t, item) }),
    )
    .join('\n');
}
