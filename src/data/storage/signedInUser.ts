import { generateId } from '@/app/shared/ids';
import { logger } from '@/app/shared/logger';
import type { SecureStorageService } from '@/data/secure/secureStorage';
import type { User } from '@/features/account/model/user';
import { CascadingDeletes } from './cascadingDeletes';
import type { ChunkedStorage } from './chunkedStorage';
import { STORAGE_KEYS } from './keys';

const MASKED_EMAIL = '***';

/** Who is signed in, and on which device. The address and the token lie in the secure store only. */
export class SignedInUser extends CascadingDeletes {
  constructor(
    texts: ChunkedStorage,
    protected readonly secure: SecureStorageService,
  ) {
    super(texts);
  }

  getToken(): Promise<string | null> {
    return this.secure.getToken();
  }

  async setToken(token: string): Promise<void> {
    await this.secure.setToken(token);
  }

  async removeToken(): Promise<void> {
    await this.secure.removeToken();
  }

  /** The secure store reports its own failures; only the user's row must be written. */
  async setUser(user: User): Promise<void> {
    logger.info('[StorageService] Saving user', user.id);
    await this.secure.setSensitiveUserData({ email: user.email });
    await this.setValue(STORAGE_KEYS.USER, { ...user, email: MASKED_EMAIL });
    await this.secure.setUserBackup(user);
  }

  async getUser(): Promise<User | null> {
    const stored = await this.value<User | null>(STORAGE_KEYS.USER, null);
    const user = stored ?? (await this.restoreUser());
    if (!user) return null;
    const email = (await this.secure.getSensitiveUserData())?.email;
    return typeof email === 'string' && email ? { ...user, email } : user;
  }

  async removeUser(): Promise<void> {
    await Promise.all([
      this.setValue(STORAGE_KEYS.USER, undefined),
      this.secure.removeSensitiveUserData(),
      this.secure.removeUserBackup(),
    ]);
  }

  async getOrCreateDeviceId(): Promise<string> {
    const known = await this.getDeviceId();
    if (known) return known;
    return this.exclusively(async () => {
      // Somebody who asked at the same time may have been first.
      const stored = await this.getDeviceId();
      if (stored) return stored;
      const id = generateId();
      await this.setDeviceId(id);
      logger.debug('[StorageService] Generated new device ID');
      return id;
    });
  }

  /** The secure store outlives the app's own data, for instance a reinstallation. */
  private async restoreUser(): Promise<User | null> {
    const user = await this.secure.getUserBackup();
    if (!user) return null;
    try {
      await this.setValue(STORAGE_KEYS.USER, { ...user, email: MASKED_EMAIL });
      logger.info('[StorageService] Restored user from secure backup after reinstall');
    } catch (error) {
      logger.warn('[StorageService] Failed to store the user restored from the backup:', error);
    }
    return user;
  }
}
