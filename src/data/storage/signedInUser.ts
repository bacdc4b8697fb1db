import type { SecureStorageService } from '@/data/secure/secureStorage';
import type { User } from '@/features/account/model/user';
import { generateId } from '@/shared/ids';
import { logger } from '@/shared/logger';
import { STORAGE_KEYS } from './keys';
import type { StoredSettings } from './settings';
import type { StorageCore } from './storageCore';

const MASKED_EMAIL = '***';

/** Who is signed in, and on which device. The address and the token lie in the secure store only. */
export function signedInUser(
  core: StorageCore,
  secure: SecureStorageService,
  settings: StoredSettings,
) {
  /** The secure store outlives the app's own data, for instance a reinstallation. */
  async function restoreUser(): Promise<User | null> {
    const user = await secure.getUserBackup();
    if (!user) return null;
    try {
      await core.setValue(STORAGE_KEYS.USER, { ...user, email: MASKED_EMAIL });
      logger.info('[StorageService] Restored user from secure backup after reinstall');
    } catch (error) {
      logger.warn('[StorageService] Failed to store the user restored from the backup:', error);
    }
    return user;
  }

  return {
    getToken(): Promise<string | null> {
      return secure.getToken();
    },

    async setToken(token: string): Promise<void> {
      await secure.setToken(token);
    },

    async removeToken(): Promise<void> {
      await secure.removeToken();
    },

    /** The secure store reports its own failures; only the user's row must be written. */
    async setUser(user: User): Promise<void> {
      logger.info('[StorageService] Saving user', user.id);
      await secure.setSensitiveUserData({ email: user.email });
      await core.setValue(STORAGE_KEYS.USER, { ...user, email: MASKED_EMAIL });
      await secure.setUserBackup(user);
    },

    async getUser(): Promise<User | null> {
      const stored = await core.value<User | null>(STORAGE_KEYS.USER, null);
      const user = stored ?? (await restoreUser());
      if (!user) return null;
      const email = (await secure.getSensitiveUserData())?.email;
      return typeof email === 'string' && email ? { ...user, email } : user;
    },

    async removeUser(): Promise<void> {
      await Promise.all([
        core.setValue(STORAGE_KEYS.USER, undefined),
        secure.removeSensitiveUserData(),
        secure.removeUserBackup(),
      ]);
    },

    async getOrCreateDeviceId(): Promise<string> {
      const known = await settings.getDeviceId();
      if (known) return known;
      return core.exclusively(async () => {
        // Somebody who asked at the same time may have been first.
        const stored = await settings.getDeviceId();
        if (stored) return stored;
        const id = generateId();
        await settings.setDeviceId(id);
        logger.debug('[StorageService] Generated new device ID');
        return id;
      });
    },
  };
}
