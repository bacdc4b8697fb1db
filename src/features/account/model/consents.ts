/** In the order in which they are asked for. Only the first is required. */
export const CONSENT_TYPES = ['terms_privacy', 'health_data', 'cycle_data', 'marketing'] as const;

export type ConsentType = (typeof CONSENT_TYPES)[number];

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
