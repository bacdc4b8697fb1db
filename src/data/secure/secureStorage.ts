import type { User } from '@/features/account/model/user';
import { secureStore } from '@/platform/secureStore';
import type { SecureStore } from '@/platform/secureStore.types';
import { logger } from '@/shared/logger';

interface Entry {
  service: string;
  name: string;
  /** As the log calls it. */
  label: string;
}

/** What is too personal for the key-value store. */
interface SensitiveUserData {
  email: string;
}

const TOKEN = { service: 'com.kestrova.mobile', name: 'auth_token', label: 'token' };
const USER_DATA = {
  service: 'com.kestrova.mobile.userdata',
  name: 'sensitive_user_data',
  label: 'sensitive user data',
};
const USER_BACKUP = {
  service: 'com.kestrova.mobile.userbackup',
  name: 'user_backup',
  label: 'user backup',
};

const MAX_READS = 3;
const READ_PAUSE_MS = 100;

/**
 * The session token, the user's address and a backup of the user record. No method fails: a write
 * or removal answers false, a read null. Nothing of a secret but the token's length is logged.
 */
export class SecureStorageService {
  constructor(private readonly store: SecureStore) {}

  async setToken(token: string): Promise<boolean> {
    const isStored = await this.write(TOKEN, token);
    if (isStored) logger.info('[SecureStorage] Token stored securely', { length: token.length });
    return isStored;
  }

  /** Right after start the device's store can fail and answer a moment later. */
  async getToken(): Promise<string | null> {
    for (let attempt = 1; attempt <= MAX_READS; attempt += 1) {
      if (attempt > 1) {
        logger.info(
          `[SecureStorage] Retrying token retrieval (attempt ${attempt}/${MAX_READS})...`,
        );
        await new Promise((resolve) => setTimeout(resolve, READ_PAUSE_MS));
      }
      try {
        return await this.readToken(attempt);
      } catch (error) {
        const { name = 'unknown', message = String(error) } = (error ?? {}) as Partial<Error>;
        const details = { name, message, attempt, maxAttempts: MAX_READS };
        logger.error('[SecureStorage] Failed to retrieve token:', error, details);
      }
    }
    return null;
  }

  async removeToken(): Promise<boolean> {
    const isRemoved = await this.remove(TOKEN);
    if (isRemoved) logger.info('[SecureStorage] Token removed');
    return isRemoved;
  }

  async hasToken(): Promise<boolean> {
    return (await this.getToken()) !== null;
  }

  async setSensitiveUserData(data: SensitiveUserData): Promise<boolean> {
    const isStored = await this.write(USER_DATA, JSON.stringify(data));
    if (isStored) logger.debug('[SecureStorage] Sensitive user data stored securely');
    return isStored;
  }

  async getSensitiveUserData(): Promise<SensitiveUserData | null> {
    const data = await this.readObject<SensitiveUserData>(USER_DATA);
    if (data) logger.debug('[SecureStorage] Sensitive user data retrieved');
    return data;
  }

  async removeSensitiveUserData(): Promise<boolean> {
    const isRemoved = await this.remove(USER_DATA);
    if (isRemoved) logger.debug('[SecureStorage] Sensitive user data removed');
    return isRemoved;
  }

  async setUserBackup(user: User): Promise<boolean> {
    const isStored = await this.write(USER_BACKUP, JSON.stringify(user));
    if (isStored) logger.debug('[SecureStorage] User backup stored securely');
    return isStored;
  }

  getUserBackup(): Promise<User | null> {
    return this.readObject<User>(USER_BACKUP);
  }

  async removeUserBackup(): Promise<boolean> {
    const isRemoved = await this.remove(USER_BACKUP);
    if (isRemoved) logger.debug('[SecureStorage] User backup removed');
    return isRemoved;
  }

  /** False when one entry is left; the others are removed all the same. */
  async clearAll(): Promise<boolean> {
    const removals = [this.removeToken(), this.removeSensitiveUserData(), this.removeUserBackup()];
    return (await Promise.all(removals)).every(Boolean);
  }

  private async readToken(attempt: number): Promise<string | null> {
    const entry = await this.store.get(TOKEN.service);
    if (!entry) return null;
    if (!entry.secret) {
      logger.warn('[SecureStorage] Credentials object exists but no password:', {
        hasName: Boolean(entry.name),
        service: TOKEN.service,
        store: this.store.kind,
        attempt,
      });
      return null;
    }
    const details = { length: entry.secret.length, attempt };
    logger.info('[SecureStorage] Token retrieved successfully', details);
    return entry.secret;
  }

  private async readObject<Value extends object>({ service, label }: Entry): Promise<Value | null> {
    try {
      const secret = (await this.store.get(service))?.secret;
      return secret ? parseObject<Value>(secret) : null;
    } catch (error) {
      logger.error(`[SecureStorage] Failed to retrieve ${label}:`, error);
      return null;
    }
  }

  private async write({ service, name, label }: Entry, secret: string): Promise<boolean> {
    try {
      await this.store.set(service, { name, secret });
      return true;
    } catch (error) {
      logger.error(`[SecureStorage] Failed to store ${label}:`, error);
      return false;
    }
  }

  private async remove({ service, label }: Entry): Promise<boolean> {
    try {
      await this.store.remove(service);
      return true;
    } catch (error) {
      logger.error(`[SecureStorage] Failed to remove ${label}:`, error);
      return false;
    }
  }
}

function parseObject<Value extends object>(secret: string): Value {
  let value: unknown;
  try {
    value = JSON.parse(secret);
  } catch {
    // The parser's own message quotes the text, and this one is logged.
  }
  if (typeof value !== 'object' || value === null) throw new Error('The entry holds no record');
  return value as Value;
}

export const secureStorage = new SecureStorageService(secureStore);
