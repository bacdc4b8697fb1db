import { randomUUID } from 'node:crypto';
import type { Selectable } from 'kysely';
import type { ConsentType } from '@/features/account/model/consents';
import type { User } from '@/features/account/model/user';
import type { ProfilePrefs } from '@/server/profilePreferences';
import { grantConsents, type PolicyVersions } from '../consents/consents';
import type { Database } from '../database/openDatabase';
import type { Tables } from '../database/tables';
import { refuseField, type Texts } from '../http/refusal';
import { hashPassword } from './passwords';

/** What the account's profile holds besides the columns that queries look at. */
export type Preferences = Omit<User, 'id' | 'name' | 'email' | 'my_athlete_id' | 'created_at'>;

/** Without a language each device keeps the one that it has. */
const initialPreferences: Preferences = {
  week_start_day: 'monday',
  diary_default_visibility: 'coach',
  diary_show_weather_prompt: true,
  diary_show_km_segments: false,
  diary_default_form: 'quick',
  email_preferences: {},
  setup_skipped_steps: [],
  birth_date: null,
  email_verified: false,
  needs_setup: true,
};

export function preferencesOf(row: { preferences: string }): Preferences {
  return JSON.parse(row.preferences);
}

export function wantsNews(row: { preferences: string }, kind: string): boolean {
  return preferencesOf(row).email_preferences?.[kind] !== false;
}

export function answeredUser(row: Selectable<Tables['users']>): User {
  const { id, name, email, my_athlete_id, created_at } = row;
  return { id, name, email, my_athlete_id, created_at, ...preferencesOf(row) };
}

/** What devices keep in step with the server. */
export function syncedProfile(row: Selectable<Tables['users']>) {
  const preferences = preferencesOf(row);
  return {
    name: row.name,
    my_athlete_id: row.my_athlete_id,
    next_profile_id: preferences.next_profile_id,
    language: preferences.language,
    week_start_day: preferences.week_start_day,
    diary_default_visibility: preferences.diary_default_visibility,
    diary_show_weather_prompt: preferences.diary_show_weather_prompt,
    diary_show_km_segments: preferences.diary_show_km_segments,
    diary_default_form: preferences.diary_default_form,
    email_preferences: preferences.email_preferences,
  } satisfies Record<'name' | 'my_athlete_id' | 'next_profile_id' | keyof ProfilePrefs, unknown>;
}

/** Also of newer apps. Each request of a user reads them all. */
export const MOST_MAIL_KINDS = 100;

/** Of the kinds of mail only the changed ones are needed. */
export async function changePreferences(
  database: Database,
  userId: string,
  changes: Partial<Preferences>,
): Promise<void> {
  const stored = preferencesOf(await findUser(database, userId));
  const kinds = { ...stored.email_preferences, ...changes.email_preferences };
  const email_preferences = Object.fromEntries(Object.entries(kinds).slice(0, MOST_MAIL_KINDS));
  const preferences = { ...stored, ...changes, email_preferences };
  await database
    .updateTable('users')
    .set({ preferences: JSON.stringify(preferences) })
    .where('id', '=', userId)
    .execute();
}

/** Addresses count without regard to letter case. */
export function findUserByEmail(database: Database, email: string) {
  return database
    .selectFrom('users')
    .selectAll()
    .where('email', '=', email.trim().toLowerCase())
    .executeTakeFirst();
}

export function findUser(database: Database, id: string) {
  return database.selectFrom('users').selectAll().where('id', '=', id).executeTakeFirstOrThrow();
}

interface NewAccount {
  email: string;
  name: string;
  preferences?: Partial<Preferences>;
  consents?: readonly ConsentType[];
  /** Those that the consents are given to. */
  policies?: PolicyVersions;
}

const emailTaken: Texts = {
  en: 'There is an account with this e-mail address already.',
  cs: 'Účet s tímto e-mailem už existuje.',
  de: 'Mit dieser E-Mail-Adresse gibt es schon ein Konto.',
  pl: 'Konto z tym adresem e-mail już istnieje.',
  fr: 'Il existe déjà un compte avec cette adresse e-mail.',
};

export async function createAccount(
  database: Database,
  { password, ...account }: NewAccount & { password: string },
): Promise<string> {
  return insertAccount(database, { ...account, password_hash: await hashPassword(password) });
}

/** Refuses an address that has an account. */
export async function insertAccount(
  database: Database,
  account: NewAccount & { password_hash: string },
): Promise<string> {
  const id = randomUUID();
  const { numInsertedOrUpdatedRows } = await database
    .insertInto('users')
    .values({
      id,
      created_at: new Date().toISOString(),
      email: account.email.trim().toLowerCase(),
      password_hash: account.password_hash,
      name: account.name,
      my_athlete_id: null,
      preferences: JSON.stringify({
        ...initialPreferences,
        next_profile_id: randomUUID(),
        ...account.preferences,
      }),
    })
    .onConflict((conflict) => conflict.column('email').doNothing())
    .executeTakeFirst();
  if (numInsertedOrUpdatedRows !== 1n) throw refuseField('email', emailTaken);
  await grantConsents(database, id, account.consents ?? [], account.policies ?? {});
  return id;
}
