import { z } from 'zod';
import { SUPPORTED_LANGUAGES } from '@/i18n/languages';
import type { ProfilePrefs } from '@/server/profilePreferences';
import { LONGEST_CODE } from '@/shared/textLimits';
import { MOST_MAIL_KINDS } from '../accounts/users';
import { Refusal, type Texts } from '../http/refusal';
import { describeIssue, invalidInput } from '../http/validation';
import { type Item, type RecordKind, recordKinds } from './recordKinds';

const id = z.string().min(1).max(100);
/** Also comes as a number. */
const eventId = z.preprocess(
  (value) => (typeof value === 'number' ? String(value) : value),
  id.nullish(),
);

/** More than anybody shoots in a session, or plans. */
const maxRows = 5000;

/** Rows inside a record. A schema for each would take seconds over a million wrong ones. */
const areRows = (value: unknown): value is { id: string }[] | null | undefined =>
  value == null ||
  (Array.isArray(value) && value.length <= maxRows && value.every((row) => isId(Object(row).id)));
const isId = (value: unknown) =>
  typeof value === 'string' && value.length > 0 && value.length <= 100;
/** Their numbers end there, too. */
const maxWeeks = 1000;
const areWeeks = (value: unknown) => {
  if (!areRows(value) || (value?.length ?? 0) > maxWeeks) return false;
  const lists = (value ?? []).map((week) => (week as Record<string, unknown>).planned_sessions);
  return lists.every(areRows) && lists.flat().length <= maxRows;
};

/** Of the fields that a device has changed. */
const former = z
  .custom<Record<string, unknown[]>>((value) => Object.values(Object(value)).every(Array.isArray))
  .optional();

/** Only what is read before `checkRecords` sees the records. */
const rows: Record<string, z.ZodRawShape> = {
  shooting_session: { shots: z.custom(areRows).nullish() },
  training_plan: { weeks: z.custom(areWeeks).nullish() },
};

/** Devices send a hundred at a time; each one costs a look into the database while others wait. */
const maxItems = 1000;

/** More than any record has. */
const maxFields = 200;
const hasTooManyFields = (item: unknown) => Object.keys(Object(item)).length > maxFields;

const revision = z.number().nullish();

/** Missing parents are no fault of the fields: the device is told of them for each record. */
function schemasOf({ type, parents }: RecordKind) {
  const links = parents.map(({ field }) => [field, field === 'event_id' ? eventId : id.nullish()]);
  const deleted = z.looseObject({ id, revision, former, ...Object.fromEntries(links) });
  return { deleted, changed: deleted.extend(rows[type] ?? {}) };
}

const schemas = new Map(recordKinds.map((kind) => [kind.list, schemasOf(kind)]));

const preferences = z.object({
  language: z.enum(SUPPORTED_LANGUAGES),
  week_start_day: z.enum(['monday', 'sunday', 'saturday']),
  diary_default_visibility: z.enum(['private', 'coach', 'team']),
  diary_show_weather_prompt: z.boolean(),
  diary_show_km_segments: z.boolean(),
  diary_default_form: z.enum(['quick', 'full']),
  email_preferences: z.custom<Record<string, boolean>>((value) => {
    const kinds = Object.entries(Object(value));
    const isKind = ([name, choice]: (typeof kinds)[number]) =>
      name.length <= LONGEST_CODE && typeof choice === 'boolean';
    return kinds.length <= MOST_MAIL_KINDS && kinds.every(isKind);
  }),
} satisfies Record<keyof ProfilePrefs, z.ZodType>);

type ChangedPreferences = Partial<z.output<typeof preferences>>;

export interface ReadChanges {
  lists: Map<string, Item[]>;
  profile: ChangedPreferences;
}

const sentIn = (changes: Record<string, unknown>, list: string): unknown[] =>
  Array.isArray(changes[list]) ? changes[list] : [];

/** An athlete's cycle settings have the athlete's id, whatever the caller says. */
function withAthletesId(item: unknown): unknown {
  const { athlete_id } = Object(item) as Record<string, unknown>;
  return athlete_id ? { ...Object(item), id: athlete_id } : item;
}

/**
 * Refuses the whole request when a field is not valid. The device sets the named records aside, so
 * each refused field must be named, and nothing else.
 */
export function readChanges(changes: Record<string, unknown>): ReadChanges {
  const errors: Record<string, Texts[]> = {};
  const check = <Value>(schema: z.ZodType<Value>, value: unknown, path: string): Value => {
    const result = schema.safeParse(value, { reportInput: true });
    if (result.success) return result.data;
    for (const issue of result.error.issues) {
      const field = `${path}.${String(issue.path[0] ?? 'id')}`;
      errors[field] ??= [describeIssue(issue)];
    }
    return value as Value;
  };

  const all = recordKinds.flatMap(({ list }) => sentIn(changes, list));
  if (all.length > maxItems || all.some(hasTooManyFields)) throw new Refusal(422, invalidInput);
  const lists = new Map<string, Item[]>();
  for (const [list, { deleted, changed }] of schemas) {
    const sent = sentIn(changes, list);
    const items = list === 'cycle_settings' ? sent.map(withAthletesId) : sent;
    lists.set(
      list,
      items.map((item, index) => {
        const isDeleted = Object(item).deleted === true;
        return check(isDeleted ? deleted : changed, item, `changes.${list}.${index}`) as Item;
      }),
    );
  }
  const profile = check(preferences.partial(), changes.profile ?? {}, 'changes.profile');
  if (Object.keys(errors).length > 0) throw new Refusal(422, invalidInput, { errors });
  return { lists, profile };
}
