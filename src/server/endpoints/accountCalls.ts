import type { ConsentType } from '@/features/account/model/consents';
import type { DeletionPreview } from '@/features/account/model/deletionPreview';
import type { LoginResponse } from '@/features/account/model/loginResponse';
import type { SetupStep, User } from '@/features/account/model/user';
import type { Language } from '@/i18n/languages';
import { logger } from '@/shared/logger';
import type { ApiRequests } from '../apiRequests';

/** So long the user waits for an answer that changes nothing for them. */
const SHORT_WAIT_MS = 5000;
/** The user watches a button meanwhile, and can press it again: a repeated request has no second effect. */
const WATCHED_WAIT_MS = 15_000;

export const accountCalls = (api: ApiRequests) => {
  async function signIn(path: string, proof: object): Promise<LoginResponse> {
    const answer = await api.post<LoginResponse>(path, proof);
    api.setToken(answer.token);
    return answer;
  }

  return {
    /** When the server asks for a second factor, it refuses with a `two_factor_token`. */
    login: (email: string, password: string) => signIn('/auth/login', { email, password }),
    twoFactorChallenge: (two_factor_token: string, code: string) =>
      signIn('/auth/two-factor/challenge', { two_factor_token, code }),
    /** Signs nobody in. */
    register: (
      name: string,
      email: string,
      password: string,
      language: Language = 'en',
      consents: ConsentType[] = ['terms_privacy'],
      birth_date?: string | null,
      parent_email?: string | null,
      parental_consent_given?: boolean,
    ) =>
      api.post('/auth/register', {
        name,
        email,
        password,
        password_confirmation: password,
        language,
        consents,
        birth_date: birth_date || undefined,
        parent_email: parent_email || undefined,
        parental_consent_given,
      }),
    /** Never fails: without an answer the token is dropped all the same. */
    logout: async (): Promise<void> => {
      const token = api.getToken();
      try {
        await api.post('/auth/logout', undefined, {
          onlyAttemptMs: SHORT_WAIT_MS,
          suppressUnauthorizedHandler: true,
        });
      } catch (failure) {
        logger.warn('[ApiClient] Logout request failed, clearing token anyway:', failure);
      }
      // The next user may have signed in meanwhile.
      if (api.getToken() === token) api.setToken(null);
    },
    forgotPassword: (email: string) => api.post('/auth/forgot-password', { email }),
    /** `token` is the one of the link in the mail. */
    resetPassword: (token: string, email: string, password: string) =>
      api.post('/auth/reset-password', {
        token,
        email,
        password,
        password_confirmation: password,
      }),
    changePassword: (current_password: string, password: string) =>
      api.put(
        '/auth/password',
        { current_password, password, password_confirmation: password },
        { onlyAttemptMs: WATCHED_WAIT_MS },
      ),
    resendEmailVerification: () => api.post('/email/resend'),
    getAccountDeletionPreview: () =>
      api.get<Partial<DeletionPreview>>('/auth/account/deletion-preview'),
    skipSetupStep: (step_id: SetupStep) =>
      api.post<{ user?: User }>(
        '/user/setup/skip-step',
        { step_id },
        { onlyAttemptMs: SHORT_WAIT_MS },
      ),
    completeSetup: () => api.post<{ user?: User }>('/user/setup/complete'),
  };
};
