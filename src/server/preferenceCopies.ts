/*
 * Checks preferences of unknown origin and copies them into local storage, both driven by one
 * table of field, check and setter. A field without a row, such as `email_preferences`, is neither
 * let through nor copied.
 */
import { storage } from '@/data/storage/storage';
import {
  isDiaryFormType,
  isDiaryVisibility,
  isLanguageCode,
  isWeekStartDay,
  type ProfilePrefs,
} from './profilePreferences';

const isBoolean = (value: unknown): value is boolean => typeof value === 'boolean';

/** How each preference is checked, and where its copy lies for the next start. */
const copies = [
  ['language', isLanguageCode, storage.setLanguage],
  ['week_start_day', isWeekStartDay, storage.setWeekStartDay],
  ['diary_default_visibility', isDiaryVisibility, storage.setDiaryDefaultVisibility],
  ['diary_show_weather_prompt', isBoolean, storage.setDiaryShowWeatherPrompt],
  ['diary_show_km_segments', isBoolean, storage.setDiaryShowKmSegments],
  ['diary_default_form', isDiaryFormType, storage.setDiaryDefaultForm],
] as const;

export function validPreferences(values: Record<string, unknown>): ProfilePrefs {
  // An invalid or missing value drops its own field; the rest remain.
  const valid = copies.filter(([field, isValid]) => isValid(values[field]));
  return Object.fromEntries(valid.map(([field]) => [field, values[field]]));
}

export async function storeCopies(preferences: ProfilePrefs): Promise<void> {
  // Compares with undefined, because false is a value to store.
  const changed = copies.filter(([field]) => preferences[field] !== undefined);
  // The setters run side by side, and one rejection rejects the whole call.
  await Promise.all(
    changed.map(([field, , store]) =>
      (store as (value: unknown) => Promise<void>)(preferences[field]),
    ),
  );
}
