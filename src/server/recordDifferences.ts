import type { DiaryEntry } from '@/features/diary/model/diaryEntry';
import { entryEventIds } from '@/features/diary/model/entryEventIds';
import { parseStartClock, startClockText } from '@/features/events/model/startClock';
import { bookkeepingFields, comparedFields, comparedShotFields } from './comparedFields';
import { planFromServer, type WireRecord } from './sync/wireForms';

/** The fields, all or some, in which a user would see two versions of a record differ. */
export function differingFields(
  type: string,
  local: WireRecord,
  server: WireRecord,
  among?: readonly string[],
): string[] {
  // What the user has edited counts, whatever else does.
  const edited = Object.keys(local.former ?? {}).filter((field) => field !== 'shots');
  const others = comparedFields[type] ?? [...Object.keys(local), ...Object.keys(server)];
  const fields = among ?? [...new Set([...others, ...edited])].filter(isContent);
  const differing = fields.filter(
    (field) => !valuesAreEqual(readField(local, field), readField(server, field)),
  );
  if (among) return differing;
  if (shotsDiffer(local.shots, server.shots)) differing.push('shots');
  // A deletion travels as the id and this mark alone.
  if (Boolean(local.deleted) !== Boolean(server.deleted)) differing.push('deleted');
  return differing;
}

const isContent = (field: string) => !bookkeepingFields.has(field) && field !== 'deleted';

/** One value may be stored in several forms. */
export function readField(record: WireRecord, field: string): unknown {
  const value = record[field];
  if (field === 'event_ids') return entryEventIds(record as unknown as DiaryEntry);
  if (field === 'notes') return record.athlete_notes ?? value;
  if (field === 'weeks') return withoutBookkeeping(planFromServer(record).weeks);
  if (field !== 'start_time' || typeof value !== 'string') return value;
  const clock = parseStartClock(value);
  return clock ? startClockText(clock) : value;
}

function withoutBookkeeping(rows: unknown): unknown {
  const text = JSON.stringify(rows ?? [], (field, value) =>
    bookkeepingFields.has(field) ? undefined : value,
  );
  return JSON.parse(text);
}

/** Generous: a user would not call 5 and "5.0", or a day and an instant on it, two values. */
export function valuesAreEqual(a: unknown, b: unknown): boolean {
  const numbers = [readNumber(a), readNumber(b)];
  if (numbers.includes(null)) return dayOrForm(a) === dayOrForm(b);
  return numbers[0] === numbers[1];
}

function readNumber(value: unknown): number | null {
  if (typeof value === 'number') return Number.isFinite(value) ? value : null;
  return typeof value === 'string' && /^-?\d+(\.\d+)?$/.test(value.trim()) ? Number(value) : null;
}

function dayOrForm(value: unknown): string {
  // Nothing but a date, or notes that begin with one would all be the same.
  const date = typeof value === 'string' && /^(\d{4}-\d\d-\d\d)([T ]\d\d:\d\d\S*)?$/.exec(value);
  return date ? date[1]! : comparableText(value);
}

/** Alike for a missing value and an empty one, for 9:05 and 09:05:00, and whatever the case. */
function comparableText(value: unknown): string {
  if (value == null) return '';
  if (typeof value === 'object') return JSON.stringify(value);
  if (typeof value !== 'string') return String(value).toLowerCase();
  const time = /^(\d{1,2}):(\d\d)(?::(\d\d))?$/.exec(value);
  if (!time) return value.trim().toLowerCase();
  const [, hours, minutes, seconds = '00'] = time;
  return `${hours!.padStart(2, '0')}:${minutes}:${seconds}`;
}

/** Where one side has no list of shots, they say nothing. */
function shotsDiffer(local: unknown, server: unknown): boolean {
  if (!Array.isArray(local) || !Array.isArray(server)) return false;
  const mine = local.filter((shot) => !shot.deleted);
  const theirs = new Map(server.map((shot) => [shot.id, shot]));
  const isSame = (shot: WireRecord) => {
    const other = theirs.get(shot.id);
    return other && comparedShotFields.every((field) => valuesAreEqual(shot[field], other[field]));
  };
  return mine.length !== server.length || !mine.every(isSame);
}
