import { storage } from '@/data/storage/storage';
import { useStore } from '@/data/store/useStore';
import type { User } from '@/features/account/model/user';
import { isJsonObject } from '../jsonObject';
import { storeCopies, validPreferences } from '../preferenceCopies';
import { getPendingProfilePrefs, type ProfilePrefs } from '../profilePreferences';

export type ServerProfile = Pick<User, 'name' | 'my_athlete_id' | 'next_profile_id'> &
  Record<string, unknown>;

/** What was changed here and not sent yet stays as the user left it. */
export async function adoptProfile(profile: ServerProfile): Promise<void> {
  const { user, setUser } = useStore.getState();
  if (!user) return;
  const { prefs } = await getPendingProfilePrefs(user.id);
  const actions = await storage.getConnectionActions();
  // Edited meanwhile, or signed out. The next answer brings the profile again.
  if (useStore.getState().user !== user) return;
  const { name, next_profile_id, email_preferences: mails } = profile;
  const isMarkWaiting = actions.some(({ type }) => type === 'mark_as_me');
  const { my_athlete_id } = isMarkWaiting ? user : profile;
  const served = Object.entries(validPreferences(profile)).filter(
    ([field, value]) => !(field in prefs) && value !== user[field as keyof ProfilePrefs],
  );
  const changed: ProfilePrefs = Object.fromEntries(served);
  const adopted: User = { ...user, name, my_athlete_id, next_profile_id, ...changed };
  if (isJsonObject(mails)) {
    adopted.email_preferences = {
      ...(mails as User['email_preferences']),
      ...prefs.email_preferences,
    };
  }
  // Unchanged, as it nearly always is, it disturbs nobody.
  if (JSON.stringify(adopted) === JSON.stringify(user)) return;
  setUser(adopted);
  await Promise.all([storeCopies(changed), storage.setUser(adopted)]);
}
