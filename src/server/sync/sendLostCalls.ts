import type { SentCall } from '@/data/storage/sentCalls';
import { storage } from '@/data/storage/storage';
import { logger } from '@/shared/logger';
import { apiClient } from '../apiClient';
import { isApiError } from '../apiError';
import { type ProfilePrefs, queueProfilePrefChange } from '../profilePreferences';
import { adoptProfile, type ServerProfile } from './adoptProfile';
import type { SyncRun } from './syncRun';

const PROFILE = 'PROFILE';

/** Kept as `keeping` keeps calls: each setting by itself, since other devices change others. */
export async function keepSentPreferences(sent: ProfilePrefs): Promise<void> {
  const { email_preferences: mails = {}, ...others } = sent;
  const keep = (field: string, body: ProfilePrefs) => {
    const sentAt = new Date().toISOString();
    return storage.keepSentCall({
      subject: `my ${field}`,
      method: PROFILE,
      path: '',
      body,
      sentAt,
    });
  };
  for (const [field, value] of Object.entries(others)) await keep(field, { [field]: value });
  for (const [kind, value] of Object.entries(mails)) {
    await keep(`mails ${kind}`, { email_preferences: { [kind]: value } });
  }
}

/** They go with the next request, whose answer would bring the older ones. */
export async function queueLostPreferences(userId: string | undefined): Promise<void> {
  if (!userId) return;
  for (const { method, subject, body } of await storage.getLostCalls()) {
    if (method !== PROFILE) continue;
    await queueProfilePrefChange(userId, body as ProfilePrefs);
    await storage.forgetSentCall(subject);
  }
}

/** What the server has lost and no list here has, once the records are there again that it is about. */
export async function sendLostCalls(run: SyncRun): Promise<void> {
  for (const call of await storage.getLostCalls()) {
    if (!run.isSignedIn()) return;
    try {
      await send(call);
    } catch (error) {
      const status = isApiError(error) ? (error.status ?? 0) : 0;
      const isRefused = status >= 400 && status < 500 && ![401, 408, 426, 429].includes(status);
      // The record may come back from another device.
      if (!isRefused || (await storage.isServerRecovering())) continue;
      logger.warn('[SyncService] The server does not take again:', call.subject, error);
    }
    if (!run.isSignedIn()) return;
    await storage.settleLostCall(call);
    if (call.subject === 'me') await readProfile(run);
  }
}

/** The answers of this run came before the call: by them nobody here would be the user. */
async function readProfile(run: SyncRun): Promise<void> {
  const { user } = await apiClient.get<{ user: ServerProfile }>('/auth/user');
  if (run.isSignedIn()) await adoptProfile(user);
}

const send = ({ method, path, body }: SentCall) =>
  apiClient.request(path, method, body === undefined ? undefined : JSON.stringify(body));
