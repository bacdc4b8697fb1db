/** In the order in which they are asked for. */
export const ALL_CONSENT_TYPES = [
  'terms_privacy',
  'health_data',
  'cycle_data',
  'marketing',
] as const;

export type ConsentType = (typeof ALL_CONSENT_TYPES)[number];

/** Without these nobody can use the app; only deleting the account ends them. */
export const REQUIRED_CONSENT_TYPES: readonly ConsentType[] = ['terms_privacy'];

/** Withdrawing one of these deletes the data that were stored under it. */
export const DATA_DELETION_CONSENT_TYPES: readonly ConsentType[] = ['health_data', 'cycle_data'];

/** What a user can have rest for a time. Whatever has the same name as a consent is a choice of its own. */
export const RESTRICTABLE_PURPOSES = [
  'analytics',
  'sharing',
  'marketing',
  'coach_access',
  'health_sync',
] as const;

export const OBJECTION_TYPES = ['marketing', 'profiling', 'analytics', 'coach_sharing'] as const;

interface ConsentTypeInfo {
  titleKey: string;
  descriptionKey: string;
  icon: string;
  isRequired: boolean;
}

export const CONSENT_TYPE_INFO: Readonly<Record<ConsentType, ConsentTypeInfo>> = {
  terms_privacy: infoOf('termsPrivacy', 'document-text', true),
  health_data: infoOf('healthData', 'heart'),
  cycle_data: infoOf('cycleData', 'calendar'),
  marketing: infoOf('marketing', 'mail'),
};

function infoOf(group: string, icon: string, isRequired = false): ConsentTypeInfo {
  return {
    titleKey: `consent.${group}.title`,
    descriptionKey: `consent.${group}.description`,
    icon,
    isRequired,
  };
}

/** A later server may ask for a kind that this version doesn't know. */
export function consentTextKeys(type: string): { title: string; description: string } {
  const info = CONSENT_TYPE_INFO[type as ConsentType] as ConsentTypeInfo | undefined;
  return {
    title: info?.titleKey ?? `consent.${type}.title`,
    description: info?.descriptionKey ?? `consent.${type}.description`,
  };
}

export interface ConsentRecord {
  granted: boolean;
  /** The version that the user accepted. */
  policy_version: string | null;
  consented_at: string | null;
  /** The version in force. */
  current_version: string;
  /** The consent was given to an older version. */
  requires_update: boolean;
}

export interface ConsentSettings {
  consents: Partial<Record<ConsentType, ConsentRecord>>;
  has_required_consents: boolean;
  last_check_at: string | null;
}

/** A consent whose policy has changed since the user gave it. */
export interface PendingConsentUpdate {
  consent_type: ConsentType;
  previous_version: string;
  current_version: string;
}

export const INITIAL_CONSENT_RECORD: ConsentRecord = {
  granted: false,
  policy_version: null,
  consented_at: null,
  current_version: '1.0',
  requires_update: false,
};

export const INITIAL_CONSENT_SETTINGS: ConsentSettings = {
  consents: {
    terms_privacy: INITIAL_CONSENT_RECORD,
    health_data: INITIAL_CONSENT_RECORD,
    cycle_data: INITIAL_CONSENT_RECORD,
    marketing: INITIAL_CONSENT_RECORD,
  },
  has_required_consents: false,
  last_check_at: null,
};
