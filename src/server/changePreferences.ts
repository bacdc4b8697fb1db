import { storage } from '@/data/storage/storage';
import { useStore } from '@/data/store/useStore';
import { logger } from '@/shared/logger';
import { storeCopies } from './preferenceCopies';
import { type ProfilePrefs, queueProfilePrefChange } from './profilePreferences';

/**
 * Choices of the signed-in user: all screens follow at once, the device keeps them, and the next
 * sync sends them. Of `email_preferences` only the changed kinds are handed in.
 */
export async function changePreferences(changes: Omit<ProfilePrefs, 'language'>): Promise<void> {
  const { user, setUser } = useStore.getState();
  if (!user) return;
  const changed = { ...user, ...changes };
  if (changes.email_preferences) {
    changed.email_preferences = { ...user.email_preferences, ...changes.email_preferences };
  }
  setUser(changed);
  const fields = Object.keys(changes).join(', ');
  try {
    await storage.setUser(changed);
    await storeCopies(changes);
  } catch (error) {
    logger.error(`[PersonalSettings] Failed to save ${fields} locally:`, error);
  }
  try {
    await queueProfilePrefChange(user.id, changes);
  } catch (error) {
    logger.error(`[PersonalSettings] Failed to queue ${fields} for sync:`, error);
  }
}
