import { isSameContent } from './contents';

type Fields = Record<string, unknown>;

/** Whether a value can be stored; `stored` is what lies there already. */
export type Check = (value: unknown, stored?: unknown) => boolean;

const isFields = (value: unknown): value is Fields =>
  typeof value === 'object' && value !== null && !Array.isArray(value);

/** Characters; also of the longest report that somebody pastes into a diary. */
const LONGEST_TEXT = 100_000;

/** For what only newer apps know, and what is handed on unread. */
export function isBounded(value: unknown): boolean {
  if (typeof value === 'string') return value.length <= LONGEST_TEXT;
  if (typeof value !== 'object' || value === null) return true;
  return Object.entries(value).every(([key, inner]) => key.length <= 1000 && isBounded(inner));
}

export const textTo =
  (length: number): Check =>
  (value) =>
    typeof value === 'string' && value.length <= length;

export const prose = textTo(LONGEST_TEXT);

export const oneOf =
  (...choices: readonly string[]): Check =>
  (value) =>
    choices.includes(value as string);

export const numberTo =
  (limit: number): Check =>
  (value) =>
    typeof value === 'number' && Math.abs(value) <= limit;

export const isFlag: Check = (value) => typeof value === 'boolean';

export const either =
  (...checks: readonly Check[]): Check =>
  (value, stored) =>
    checks.some((check) => check(value, stored));

/** Of which nothing is required. */
export const optional =
  (check: Check): Check =>
  (value, stored) =>
    value == null || check(value, stored);

/** Rows are compared with the stored ones of the same id, others with those in the same place. */
export const listOf =
  (check: Check): Check =>
  (value, stored) => {
    if (!Array.isArray(value)) return false;
    const before = Array.isArray(stored) ? stored : [];
    const byId = new Map(before.map((row) => [Object(row).id, row]));
    return value.every((item, index) => {
      const known = Object(item).id === undefined ? before[index] : byId.get(item.id);
      return check(item, known) || (known !== undefined && isSameContent(item, known));
    });
  };

export const valuesOf =
  (check: Check): Check =>
  (value) =>
    isFields(value) &&
    Object.entries(value).every(([key, inner]) => key.length <= 1000 && optional(check)(inner));

/** Names the fields that can't be stored. What lies there already can stay. */
export function wrongFields(checks: Record<string, Check>, fields: Fields, stored?: Fields) {
  return Object.keys({ ...checks, ...fields }).filter((field) => {
    const [value, known] = [fields[field], stored?.[field]];
    const check = Object.hasOwn(checks, field) ? checks[field]! : isBounded;
    return !check(value, known) && !(stored && isSameContent(value, known));
  });
}

/** A row inside a record. Of one that was removed only the id is read. */
export const row =
  (checks: Record<string, Check>): Check =>
  (value, stored) =>
    isFields(value) &&
    (value.deleted === true ||
      wrongFields(checks, value, isFields(stored) ? stored : undefined).length === 0);
