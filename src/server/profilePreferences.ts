import { storage } from '@/data/storage/storage';
import type { User } from '@/features/account/model/user';
import { SUPPORTED_LANGUAGES } from '@/i18n/languages';
import { keyValueStore } from '@/platform/keyValueStore';
import { logger } from '@/shared/logger';
import { TaskChain } from '@/shared/taskChain';

/** What the user can set in the app and the server keeps with the account. */
export const PROFILE_PREF_FIELDS = [
  'language',
  'week_start_day',
  'diary_default_visibility',
  'diary_show_weather_prompt',
  'diary_show_km_segments',
  'diary_default_form',
  'email_preferences',
] as const;

export type ProfilePrefs = Partial<Pick<User, (typeof PROFILE_PREF_FIELDS)[number]>>;

/** What one user has changed and the server has not taken yet. */
export interface PendingProfilePrefs {
  prefs: ProfilePrefs;
  /** When the last of them was changed. */
  changed_at: string | null;
}

export const emptyPendingProfilePrefs: PendingProfilePrefs = { prefs: {}, changed_at: null };

const isOneOf =
  <Choice extends string>(...choices: readonly Choice[]) =>
  (value: unknown): value is Choice =>
    choices.some((choice) => choice === value);

export const isLanguageCode = isOneOf(...SUPPORTED_LANGUAGES);
export const isWeekStartDay = isOneOf('monday', 'sunday', 'saturday');
export const isDiaryVisibility = isOneOf('private', 'coach', 'team');
export const isDiaryFormType = isOneOf('quick', 'full');

/** One step at a time: the sync clears what it has sent while the user changes something again. */
const chain = new TaskChain();

export async function queueProfilePrefChange(userId: string, changes: ProfilePrefs): Promise<void> {
  await chain.run(async () => {
    const state = await read(userId);
    const merged = mergeProfilePrefChanges(state, changes, new Date().toISOString());
    if (merged === state) return;
    await write(userId, merged);
    logger.info('[ProfilePrefs] Queued profile preference change:', Object.keys(changes));
  });
  // So the sync manager hears of it as of any other change; it can't be called from here, below it.
  storage.listeners.changeQueued();
}

export function getPendingProfilePrefs(userId: string): Promise<PendingProfilePrefs> {
  return chain.run(() => read(userId));
}

/** `sent` has the values as the server took them: what was changed again meanwhile stays. */
export function clearSentProfilePrefs(userId: string, sent: object): Promise<void> {
  return chain.run(async () => {
    const state = await read(userId);
    const left = clearAcknowledgedPrefs(state, sent);
    if (left !== state) await write(userId, left);
  });
}

/** Undefined when nothing waits. */
export function buildProfileChangesPayload({
  prefs,
}: PendingProfilePrefs): ProfilePrefs | undefined {
  const payload = preferencesIn(prefs);
  return Object.keys(payload).length > 0 ? payload : undefined;
}

export function mergeProfilePrefChanges(
  state: PendingProfilePrefs,
  changes: ProfilePrefs,
  changedAt: string,
): PendingProfilePrefs {
  const changed = preferencesIn(changes);
  if (Object.keys(changed).length === 0) return state;
  const prefs = { ...state.prefs, ...changed };
  // One by one: another device may have changed the other kinds of mail.
  if (changed.email_preferences) {
    prefs.email_preferences = { ...state.prefs.email_preferences, ...changed.email_preferences };
  }
  return { prefs, changed_at: changedAt };
}

export function clearAcknowledgedPrefs(
  state: PendingProfilePrefs,
  acknowledged: object,
): PendingProfilePrefs {
  const taken = preferencesIn(acknowledged);
  const prefs: ProfilePrefs = without(state.prefs, taken);
  const { email_preferences: mails } = state.prefs;
  if (mails) {
    const left = without(mails, taken.email_preferences ?? {}) as typeof mails;
    if (Object.keys(left).length > 0) prefs.email_preferences = left;
    else delete prefs.email_preferences;
  }
  if (JSON.stringify(prefs) === JSON.stringify(state.prefs)) return state;
  const isEmpty = Object.keys(prefs).length === 0;
  return isEmpty ? emptyPendingProfilePrefs : { prefs, changed_at: state.changed_at };
}

/** What still has another value than the one that was taken. */
function without<Values extends object>(values: Values, taken: Partial<Values>): Partial<Values> {
  const fields = Object.entries(values).filter(
    ([field, value]) => value !== taken[field as keyof Values],
  );
  return Object.fromEntries(fields) as Partial<Values>;
}

function preferencesIn(record: object): ProfilePrefs {
  const values = record as Record<string, unknown>;
  const fields = PROFILE_PREF_FIELDS.filter((field) => values[field] !== undefined);
  return Object.fromEntries(fields.map((field) => [field, values[field]]));
}

/** Not a key of the storage service: a sign-out clears those, and this waits for the next sign-in. */
const keyOf = (userId: string) => `@kestrova:pending_profile_prefs:${userId}`;

async function read(userId: string): Promise<PendingProfilePrefs> {
  try {
    const stored = JSON.parse((await keyValueStore.getItem(keyOf(userId))) ?? 'null');
    if (typeof stored?.prefs !== 'object' || !stored.prefs) return emptyPendingProfilePrefs;
    const { prefs, changed_at } = stored;
    return { prefs, changed_at: typeof changed_at === 'string' ? changed_at : null };
  } catch (error) {
    logger.warn('[ProfilePrefs] Failed to read pending prefs:', error);
    return emptyPendingProfilePrefs;
  }
}

function write(userId: string, state: PendingProfilePrefs): Promise<void> {
  return Object.keys(state.prefs).length > 0
    ? keyValueStore.setItem(keyOf(userId), JSON.stringify(state))
    : keyValueStore.removeItem(keyOf(userId));
}
