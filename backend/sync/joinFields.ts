import { normalizeHealthSharingSettings } from '@/features/health/model/healthSharing';
import { bothTexts, freeTexts } from '@/shared/bothTexts';
import { fieldsWith } from '@/shared/fieldsWith';
import { contentsOf, isSameContent } from './contents';
import type { Item, RecordKind } from './recordKinds';

type Fields = Record<string, unknown>;

const isEmpty = (value: unknown) => value == null || value === '' || value === false;

const isNote = (field: string) => freeTexts.has(field) || field === 'athlete_notes';

/** Values that a field had on the device. Nobody edits it so often between two synchronisations. */
const MOST_KNOWN = 1000;

/** Two devices have made the same thing: the first one keeps what it says, and learns the rest. */
export function fillEmptyFields(first: Fields, second: Fields): Fields {
  const filled = { ...first };
  for (const [field, value] of Object.entries(second)) {
    if (isEmpty(value)) continue;
    if (isEmpty(first[field])) filled[field] = value;
    else if (isNote(field)) filled[field] = bothTexts(String(first[field]), String(value));
  }
  return filled;
}

/**
 * An edit of a record that `first` has taken in, made before the device could hear of that: whatever it
 * names counts.
 */
export function editOfTwin(first: Fields, sent: Item): Pick<Item, 'former'> {
  const edited = Object.entries(sent.former ?? {});
  const texts = edited
    .filter(([field]) => isNote(field) && !isEmpty(first[field]))
    .filter(([field, values]) => !values.includes(first[field]))
    .map(([field]) => [field, bothTexts(String(first[field]), String(sent[field] ?? ''))]);
  const former = edited.map(([field, values]) => [field, [first[field], ...values]]);
  return { ...Object.fromEntries(texts), former: Object.fromEntries(former) };
}

/** Nobody knows what was edited in it: it fills fields that are empty, and others are for the user to decide. */
export function asFilledIn(item: Item): NonNullable<Item['former']> {
  const { created_at, updated_at, ...fields } = contentsOf(item);
  const filled = Object.entries(fields).filter(([, value]) => !isEmpty(value));
  return Object.fromEntries(filled.map(([field]) => [field, [null]]));
}

interface Join {
  /** The record with the fields that the device has changed laid over it, but for the contested ones. */
  joined: Item;
  /** Changed by somebody else, too, and to another value. */
  contested: string[];
}

/**
 * `former` names the fields that the device has changed, each with all values that it had there since the
 * server took the record. `isNews` tells whether a change by others is one that the device had not seen, or,
 * where something was hidden from its user, one that it could not see.
 */
export function joinFields(
  kind: Pick<RecordKind, 'inseparable'>,
  stored: Fields,
  item: Item,
  former: Record<string, unknown[]>,
  isNews: (wasHidden: boolean) => boolean,
): Join {
  const joined: Item = { ...stored, id: item.id, revision: item.revision };
  joined.updated_at = item.updated_at;
  const contested: string[] = [];
  const together = Object.keys(former).map((field) => fieldsWith(field, kind, [stored, item]));
  for (const fields of new Set(together)) {
    const joins = fields.map((field) =>
      joinField(field, stored[field], item[field], (former[field] ?? []).slice(0, MOST_KNOWN)),
    );
    const isContested = joins.some(({ isForeign, wasHidden }) => isForeign && isNews(wasHidden));
    if (isContested) contested.push(...fields);
    for (const [index, field] of fields.entries()) {
      joined[field] = isContested ? joins[index]!.rest : joins[index]!.value;
    }
  }
  return { joined, contested };
}

interface JoinedField {
  value: unknown;
  /** What can be taken of it without a question. */
  rest: unknown;
  /** It holds neither a value that the device knew nor its new one. */
  isForeign: boolean;
  wasHidden: boolean;
}

function joinField(
  field: string,
  present: unknown,
  next: unknown,
  former: readonly unknown[],
): JoinedField {
  const wasHidden = !isEmpty(present) && isEmpty(former[0]);
  const read = keyReaders[field];
  if (read) return { ...joinKeys(read(present), read(next), former.map(read)), wasHidden };
  const isList = field.endsWith('_ids');
  return {
    value: isList ? joinIds(idsOf(present), idsOf(next), former.map(idsOf)) : next,
    rest: present,
    isForeign: !isList && isForeignTo(present, [next, ...former]),
    wasHidden,
  };
}

/** What was noted and taken back is as if nobody had noted it. */
const isForeignTo = (present: unknown, known: readonly unknown[]) =>
  !known.some((value) => isSameContent(value, present) || (isEmpty(value) && isEmpty(present)));

const idsOf = (value: unknown): unknown[] => (Array.isArray(value) ? value : []);

function joinIds(present: unknown[], next: unknown[], former: unknown[][]): unknown[] {
  const [mine, known] = [new Set(next), former.map((ids) => new Set(ids))];
  const added = next.filter((id) => known.some((ids) => !ids.has(id)));
  const removed = new Set(former.flat().filter((id) => !mine.has(id)));
  return [...new Set([...present.filter((id) => !removed.has(id)), ...added])];
}

function keysOf(value: unknown): Fields {
  return { ...(value as Fields | null) };
}

/** For users each key of these is a field of its own. */
const keyReaders: Record<string, ((value: unknown) => Fields) | undefined> = {
  custom_fields: keysOf,
  // A switch that was never touched is off.
  health_sharing_settings: (value) => ({
    ...keysOf(value),
    ...normalizeHealthSharingSettings(value),
  }),
};

function joinKeys(present: Fields, next: Fields, former: readonly Fields[]) {
  const value = { ...present };
  const rest = { ...present };
  let isForeign = false;
  const named = Map.groupBy(
    former.flatMap((fields) => Object.entries(fields)),
    ([key]) => key,
  );
  for (const key of new Set([...Object.keys(next), ...named.keys()])) {
    const known = (named.get(key) ?? []).map(([, value]) => value);
    if (known.length < former.length) known.push(undefined);
    if (known.every((each) => isSameContent(each, next[key]))) continue;
    value[key] = next[key];
    if (isForeignTo(present[key], [next[key], ...known])) isForeign = true;
    else rest[key] = next[key];
  }
  return { value, rest, isForeign };
}
