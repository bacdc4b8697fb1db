import { storage } from '@/data/storage/storage';
import { i18n } from '@/i18n';
import { confirm } from '@/shared/dialogs';

/**
 * After an expired session its user's unsent changes wait on the device, and another user's sign-in
 * clears them. On a shared tablet that may be a morning's work: answers whether it may go.
 */
export async function mayReplaceLastUser(email: string): Promise<boolean> {
  const lastUser = await storage.getUser();
  if (!lastUser || lastUser.email.toLowerCase() === email.trim().toLowerCase()) return true;
  const { length: count } = await storage.getUnsentChanges();
  if (count === 0) return true;
  const { t } = i18n;
  return confirm({
    title: t('auth.logoutWithPendingTitle'),
    message: t('auth.loginOverPendingMessage', { count }),
    confirmText: t('auth.loginAnyway'),
    isDestructive: true,
  });
}
