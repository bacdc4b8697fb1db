import { storage } from '@/data/storage/storage';
import { useStore } from '@/data/store/useStore';
import type { User } from '@/features/account/model/user';
import {
  getPendingProfilePrefs,
  isDiaryFormType,
  isDiaryVisibility,
  isLanguageCode,
  isWeekStartDay,
} from '../profilePreferences';

const isBoolean = (value: unknown): value is boolean => typeof value === 'boolean';

/** How each preference is checked, and where its copy lies for the next start. */
const preferences = [
  ['language', isLanguageCode, storage.setLanguage],
  ['week_start_day', isWeekStartDay, storage.setWeekStartDay],
  ['diary_default_visibility', isDiaryVisibility, storage.setDiaryDefaultVisibility],
  ['diary_show_weather_prompt', isBoolean, storage.setDiaryShowWeatherPrompt],
  ['diary_show_km_segments', isBoolean, storage.setDiaryShowKmSegments],
  ['diary_default_form', isDiaryFormType, storage.setDiaryDefaultForm],
] as const;

export type ServerProfile = Pick<User, 'name' | 'my_athlete_id'> & Record<string, unknown>;

/** What was changed here and not sent yet stays as the user left it. */
export async function adoptProfile(profile: ServerProfile): Promise<void> {
  const { user, setUser } = useStore.getState();
  if (!user) return;
  const { prefs } = await getPendingProfilePrefs(user.id);
  // Edited meanwhile, or signed out. The next answer brings the profile again.
  if (useStore.getState().user !== user) return;
  const { name, my_athlete_id } = profile;
  const adopted: User = { ...user, name, my_athlete_id };
  const stored: Promise<void>[] = [];
  for (const [field, isValid, store] of preferences) {
    const value = profile[field];
    if (field in prefs || !isValid(value) || value === user[field]) continue;
    Object.assign(adopted, { [field]: value });
    stored.push((store as (value: unknown) => Promise<void>)(value));
  }
  // Unchanged, as it nearly always is, it disturbs nobody.
  if (JSON.stringify(adopted) === JSON.stringify(user)) return;
  setUser(adopted);
  await Promise.all([...stored, storage.setUser(adopted)]);
}
