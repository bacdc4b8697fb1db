import { patchRecord } from '@/data/storage/recordChanges';
import { storage } from '@/data/storage/storage';
import { useStore } from '@/data/store/useStore';
import {
  ALL_CONSENT_TYPES,
  type ConsentSettings,
  type ConsentType,
  type PendingConsentUpdate,
  REQUIRED_CONSENT_TYPES,
} from '@/features/account/model/consents';
import { logger } from '@/shared/logger';
import { apiClient } from '../apiClient';
import { sameSession } from './sameSession';

export interface ConsentRefreshResult {
  /** The server has answered. */
  success: boolean;
  /** Without these the user can't go on. */
  missingRequired: ConsentType[];
  pendingUpdates: PendingConsentUpdate[];
}

/**
 * Puts the server's answer into the store and the storage, unless the user has given or withdrawn a
 * consent meanwhile: a late answer would undo that on the screen.
 */
export async function fetchConsentStatus(): Promise<void> {
  const isSameSession = sameSession();
  const known = useStore.getState().consentSettings;
  const status = await apiClient.getConsentStatus();
  if (isSameSession() && useStore.getState().consentSettings === known) {
    await adoptConsentStatus(status);
  }
}

/** Another device may have given or withdrawn some; never fails, since the next synchronisation tells it again. */
export async function heedConsents(granted: readonly string[]): Promise<void> {
  const { consents } = useStore.getState().consentSettings;
  const isKnown = ALL_CONSENT_TYPES.every(
    (type) => Boolean(consents[type]?.granted) === granted.includes(type),
  );
  if (isKnown) return;
  await fetchConsentStatus().catch((error) =>
    logger.warn('[AuthService] Failed to fetch changed consents:', error),
  );
}

/** What the server says of the signed-in user; the app asks for what is missing. */
export async function adoptConsentStatus(status: ConsentSettings): Promise<void> {
  const { consentSettings, setConsentSettings, setMissingRequiredConsents } = useStore.getState();
  const [before, present] = [consentSettings.consents.health_data, status.consents.health_data];
  setConsentSettings(status);
  setMissingRequiredConsents(missingIn(status));
  await storage.setConsentSettings(status);
  // A consent that the server has lost was never given there: so it says of no withdrawn one.
  if (before?.granted && !present?.granted && present?.consented_at) {
    await storage.clearHealthFile();
    await forgetOwnWeight();
  }
  if (consentSettings.last_check_at && !before?.granted && present?.granted) await sendOwnWeight();
}

/** Here as on the server, which sends no weight without the consent, and no missing one either. */
async function forgetOwnWeight(): Promise<void> {
  for (const { id, is_dirty = false } of ownProfilesWithWeight()) {
    await storage.updateAthlete(id, { weight: null, is_dirty });
  }
}

/** Until now the server took none. */
async function sendOwnWeight(): Promise<void> {
  for (const athlete of ownProfilesWithWeight()) {
    const { id, weight } = athlete;
    const shown = { ...athlete, weight: null };
    await storage.change(async (draft) => {
      await patchRecord(draft, 'athletes', id, { weight }, { shown });
    });
  }
}

function ownProfilesWithWeight() {
  const { user, athletes, athleteConnections } = useStore.getState();
  const connected = athleteConnections.filter(
    ({ status, user_id }) => status === 'accepted' && String(user_id) === String(user?.id),
  );
  const own = new Set([user?.my_athlete_id, ...connected.map(({ athlete_id }) => athlete_id)]);
  return athletes.filter(({ id, weight }) => weight && own.has(id));
}

/** Never fails: without an answer, what is known already says which consents are missing. */
export async function refreshConsentStatus(): Promise<ConsentRefreshResult> {
  const isSameSession = sameSession();
  const result: ConsentRefreshResult = { success: false, missingRequired: [], pendingUpdates: [] };
  try {
    await fetchConsentStatus();
    result.success = true;
  } catch (error) {
    logger.warn('[AuthService] Failed to refresh consent status:', error);
  }
  if (!isSameSession()) return result;
  const { consentSettings, setPendingConsentUpdates, setMissingRequiredConsents } =
    useStore.getState();
  // As long as the server has said nothing of the user, nothing is known to be missing: a weak network
  // must not keep them from their records.
  const isKnown = result.success || consentSettings.last_check_at !== null;
  result.missingRequired = isKnown ? missingIn(consentSettings) : [];
  setMissingRequiredConsents(result.missingRequired);
  if (!result.success) return result;
  result.pendingUpdates = outdatedConsents(consentSettings);
  if (result.pendingUpdates.length > 0) setPendingConsentUpdates(result.pendingUpdates);
  return result;
}

function missingIn(status: ConsentSettings): ConsentType[] {
  return status.has_required_consents ? [] : [...REQUIRED_CONSENT_TYPES];
}

function outdatedConsents({ consents }: ConsentSettings): PendingConsentUpdate[] {
  return ALL_CONSENT_TYPES.flatMap((type) => {
    const consent = consents[type];
    if (!consent?.granted || !consent.requires_update) return [];
    return {
      consent_type: type,
      previous_version: consent.policy_version || '0.0',
      current_version: consent.current_version,
    };
  });
}
