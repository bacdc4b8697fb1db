import type { PendingConsentUpdate } from './consents';
import type { User } from './user';

/** What a finished sign-in brings. */
export interface LoginResponse {
  token: string;
  user: User;
  /** Consents that the user gave to an older policy. */
  consent_updates_required?: PendingConsentUpdate[];
}
