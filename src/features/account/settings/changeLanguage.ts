import { storage } from '@/data/storage/storage';
import { useStore } from '@/data/store/useStore';
import { i18n, showLanguage } from '@/i18n';
import type { Language } from '@/i18n/languages';
import { queueProfilePrefChange } from '@/server/profilePreferences';
import { showDialog } from '@/shared/dialogs';
import { logger } from '@/shared/logger';

/** Gives whether the app speaks it now; tells the user when its texts could not be loaded. */
export async function speakLanguage(language: Language): Promise<boolean> {
  try {
    await showLanguage(language);
    return true;
  } catch (error) {
    logger.error('[PersonalSettings] Failed to change language:', error);
    const { t } = i18n;
    showDialog({ title: t('browser.languageNotLoaded'), message: t('browser.checkConnection') });
    return false;
  }
}

/** The app speaks it at once, on this device; the user's other devices from their next start on. */
export async function changeLanguage(language: Language): Promise<void> {
  if (!(await speakLanguage(language))) return;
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
