import {
  type ConsentRecord,
  type ConsentSettings,
  type ConsentType,
  INITIAL_CONSENT_RECORD,
  INITIAL_CONSENT_SETTINGS,
  type PendingConsentUpdate,
} from '@/features/account/model/consents';
import type { SliceCreator } from './slice';

export const signedOutConsents = {
  consentSettings: INITIAL_CONSENT_SETTINGS,
  isConsentLoading: false,
  missingRequiredConsents: [] as ConsentType[],
};

export interface ConsentSlice {
  consentSettings: ConsentSettings;
  isConsentLoading: boolean;
  /** Without these the user can't go on. Empty until the server was asked. */
  missingRequiredConsents: ConsentType[];
  /** Consents to give again, because their policy has changed. */
  pendingConsentUpdates: PendingConsentUpdate[];
  showReConsentModal: boolean;
  setConsentSettings: (settings: ConsentSettings) => void;
  updateConsent: (type: ConsentType, isGranted: boolean, policyVersion?: string) => void;
  resetConsentSettings: () => void;
  setMissingRequiredConsents: (types: ConsentType[]) => void;
  setPendingConsentUpdates: (updates: PendingConsentUpdate[]) => void;
  clearPendingConsentUpdate: (type: ConsentType) => void;
  setShowReConsentModal: (isShown: boolean) => void;
  hasConsent: (type: ConsentType) => boolean;
  hasRequiredConsents: () => boolean;
  hasHealthConsent: () => boolean;
  hasCycleConsent: () => boolean;
  hasMarketingConsent: () => boolean;
  getConsentRecord: (type: ConsentType) => ConsentRecord;
  hasPendingConsentUpdates: () => boolean;
  getRequiredPendingUpdates: () => PendingConsentUpdate[];
}

export const createConsentSlice: SliceCreator<ConsentSlice> = (set, get) => {
  // The settings come from the server, which may not know every type.
  const recordOf = (type: ConsentType): ConsentRecord =>
    get().consentSettings.consents[type] ?? INITIAL_CONSENT_RECORD;
  const hasConsent = (type: ConsentType) => recordOf(type).granted;
  return {
    ...signedOutConsents,
    pendingConsentUpdates: [],
    showReConsentModal: false,
    setConsentSettings: (consentSettings) => set({ consentSettings }),
    updateConsent: (type, granted, policyVersion) =>
      set(({ consentSettings: settings }) => {
        const record = recordOf(type);
        const updated: ConsentRecord = {
          ...record,
          granted,
          policy_version: policyVersion ?? record.policy_version,
          consented_at: granted ? new Date().toISOString() : record.consented_at,
          requires_update: false,
        };
        return {
          consentSettings: {
            ...settings,
            consents: { ...settings.consents, [type]: updated },
            has_required_consents:
              type === 'terms_privacy' ? granted : settings.has_required_consents,
          },
        };
      }),
    resetConsentSettings: () =>
      set({
        consentSettings: INITIAL_CONSENT_SETTINGS,
        pendingConsentUpdates: [],
        showReConsentModal: false,
      }),
    setMissingRequiredConsents: (missingRequiredConsents) => set({ missingRequiredConsents }),
    setPendingConsentUpdates: (pendingConsentUpdates) =>
      set((state) => ({
        pendingConsentUpdates,
        showReConsentModal: pendingConsentUpdates.length > 0 || state.showReConsentModal,
      })),
    clearPendingConsentUpdate: (type) =>
      set((state) => {
        const left = state.pendingConsentUpdates.filter((update) => update.consent_type !== type);
        return {
          pendingConsentUpdates: left,
          showReConsentModal: left.length > 0 && state.showReConsentModal,
        };
      }),
    setShowReConsentModal: (showReConsentModal) => set({ showReConsentModal }),
    hasConsent,
    hasRequiredConsents: () => get().consentSettings.has_required_consents,
    hasHealthConsent: () => hasConsent('health_data'),
    hasCycleConsent: () => hasConsent('cycle_data'),
    hasMarketingConsent: () => hasConsent('marketing'),
    getConsentRecord: recordOf,
    hasPendingConsentUpdates: () => get().pendingConsentUpdates.length > 0,
    getRequiredPendingUpdates: () =>
      get().pendingConsentUpdates.filter((update) => update.consent_type === 'terms_privacy'),
  };
};
