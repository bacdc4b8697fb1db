import type { ConsentSettings, ConsentType } from '@/features/account/model/consents';
import type { ApiRequests } from '../apiRequests';
import { withQuery } from './withQuery';

export interface ConsentGrant {
  consents: { type: ConsentType; policy_version?: string }[];
  source: 'app';
  app_version?: string;
}

interface ConsentWithdrawal {
  consent_type: ConsentType;
  /** The server deletes what was stored under the consent. */
  confirm_data_deletion: true;
  source: 'app';
  app_version: string;
}

export interface ConsentAuditEntry {
  id: string;
  consent_type: ConsentType;
  /** "granted", "withdrawn", "updated" or a later one. */
  action: string;
  policy_version?: string | null;
  created_at: string;
}

export interface RestrictionStatus {
  is_restricted: boolean;
  restricted_purposes?: string[];
}

export interface ObjectionStatus {
  /** By kind of processing; null where the user has not objected. */
  objections: Record<string, unknown>;
  objection_reason: string | null;
}

export const consentCalls = (api: ApiRequests) => ({
  getConsentStatus: () => api.get<ConsentSettings>('/consent/status'),
  grantConsent: (grant: ConsentGrant) =>
    api.post<{ status: ConsentSettings }>('/consent/grant', grant),
  withdrawConsent: (withdrawal: ConsentWithdrawal) =>
    api.post<{ status: ConsentSettings }>('/consent/withdraw', withdrawal),
  getConsentAudit: (consent_type?: ConsentType, limit?: number) =>
    api.get<{ history: ConsentAuditEntry[] }>(withQuery('/consent/audit', { consent_type, limit })),
  getRestrictionStatus: () => api.get<RestrictionStatus>('/consent/restriction'),
  restrictProcessing: (purposes: string[], reason?: string) =>
    api.post('/consent/restriction', { purposes, reason: reason || undefined }),
  liftRestriction: () => api.delete('/consent/restriction'),
  getObjectionStatus: () => api.get<ObjectionStatus>('/consent/objection'),
  objectToProcessing: (types: string[], reason?: string) =>
    api.post('/consent/objection', { types, reason: reason || undefined }),
  withdrawObjection: (types: string[]) => api.delete('/consent/objection', { types }),
});
