import { logger } from '@/app/shared/logger';
import { storage } from '@/data/storage/storage';
import { useStore } from '@/data/store/useStore';
import { i18n } from '@/i18n';
import type { Language } from '@/i18n/languages';
import { queueProfilePrefChange } from '@/server/profilePreferences';

/** The app speaks it at once, on this device; the user's other devices from their next start on. */
export async function changeLanguage(language: Language): Promise<void> {
  try {
    await i18n.changeLanguage(language);
  } catch (error) {
    logger.error('[PersonalSettings] Failed to change language:', error);
    return;
  }
  try {
    await storage.setLanguage(language);
  } catch (error) {
    logger.error('[PersonalSettings] Failed to save language locally:', error);
  }
  const { user } = useStore.getState();
  if (!user) return;
  try {
    await queueProfilePrefChange(user.id, { language });
  } catch (error) {
    logger.error('[PersonalSettings] Failed to queue language for sync:', error);
  }
}
