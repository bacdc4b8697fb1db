import type { ApiRequests } from '../apiRequests';
import { path } from './path';

export interface TwoFactorStatus {
  enabled: boolean;
  recovery_codes_remaining: number;
}

/** Shown once and kept nowhere: the server stores the codes as hashes. */
export interface TwoFactorSetup {
  /** The user types it into an authenticator app. */
  secret: string;
  recovery_codes: string[];
}

export interface SignedInDevice {
  id: string;
  name: string | null;
  platform: string | null;
  is_current: boolean;
  last_used_at: string | null;
}

export const securityCalls = (api: ApiRequests) => ({
  getTwoFactorStatus: () => api.get<TwoFactorStatus>('/auth/two-factor'),
  /** The server asks for the password unless the user has just signed in. */
  startTwoFactorSetup: (password?: string) =>
    api.post<TwoFactorSetup>('/auth/two-factor', password ? { password } : undefined),
  confirmTwoFactor: (code: string) => api.post('/auth/two-factor/confirm', { code }),
  disableTwoFactor: (password: string) => api.delete('/auth/two-factor', { password }),
  regenerateRecoveryCodes: (password: string) =>
    api.post<Pick<TwoFactorSetup, 'recovery_codes'>>('/auth/two-factor/recovery-codes', {
      password,
    }),
  getDevices: () => api.get<{ data: SignedInDevice[] }>('/auth/devices'),
  revokeDevice: (deviceId: string) => api.delete(path`/auth/devices/${deviceId}`),
  revokeOtherDevices: () => api.delete('/auth/devices/others'),
});
