import { useCallback, useEffect, useState } from 'react';
import { useTranslation } from 'react-i18next';
import { apiClient } from '@/server/apiClient';
import type { ApiError } from '@/server/apiError';
import type {
  SignedInDevice,
  TwoFactorSetup,
  TwoFactorStatus,
} from '@/server/endpoints/securityCalls';
import { getErrorMessage } from '@/server/errorMessages';
import { confirm, showDialog, tellFailure, tellSuccess } from '@/shared/dialogs';
import { logger } from '@/shared/logger';
import { type FailureText, orTell } from '@/ui/orTell';

const LOG_PREFIX = '[AccountSecurityScreen]';

interface Security {
  status: TwoFactorStatus;
  devices: SignedInDevice[];
}

/** What the server says of the account, and what its user does to it: one thing at a time. */
export function useAccountSecurity() {
  const { t } = useTranslation();
  const [security, setSecurity] = useState<Security | null>(null);
  const [isLoading, setIsLoading] = useState(true);
  const [isBusy, setIsBusy] = useState(false);
  /** Its key and codes are kept nowhere else, and go with the screen. */
  const [setup, setSetup] = useState<TwoFactorSetup | null>(null);
  const [isPasswordAsked, setIsPasswordAsked] = useState(false);

  const load = useCallback(async () => {
    setIsLoading(true);
    try {
      const [status, { data }] = await Promise.all([
        apiClient.getTwoFactorStatus(),
        apiClient.getDevices(),
      ]);
      setSecurity({ status, devices: data ?? [] });
      if (status.enabled) setSetup(null);
    } catch (error) {
      logger.warn(`${LOG_PREFIX} Failed to load security state:`, error);
      // What was known may no longer hold.
      setSecurity(null);
    }
    setIsLoading(false);
  }, []);
  useEffect(() => void load(), [load]);

  /** Afterwards it asks the server, also when an action has failed: the answer alone may be lost. */
  const run = async (failure: string, text: FailureText, work: () => Promise<unknown>) => {
    setIsBusy(true);
    const isDone = await orTell(`${LOG_PREFIX} ${failure}`, text, work);
    await load();
    setIsBusy(false);
    return isDone;
  };

  const startSetup = (password?: string) =>
    run('Failed to start 2FA setup', 'security.twoFactorSetupFailed', async () => {
      try {
        setSetup(await apiClient.startTwoFactorSetup(password));
        setIsPasswordAsked(false);
      } catch (error) {
        if ((error as ApiError).errors?.password) setIsPasswordAsked(true);
        throw error;
      }
    });

  const confirmSetup = async (typed: string) => {
    const code = typed.trim();
    if (!code) return tellFailure(t('security.twoFactorCodeRequired'));
    await run(
      '2FA confirm rejected',
      (error) => {
        const { status, error_code } = error as ApiError;
        if (status !== 422) return getErrorMessage(error);
        const isExpired = error_code === 'TWO_FACTOR_SETUP_EXPIRED';
        return t(isExpired ? 'security.twoFactorSetupExpired' : 'security.twoFactorInvalidCode');
      },
      async () => {
        await apiClient.confirmTwoFactor(code);
        tellSuccess(t('security.twoFactorEnabled'));
      },
    );
  };

  /** Gives whether it was the right password. */
  const withPassword = async (
    password: string,
    action: 'Recovery code regeneration' | '2FA disable',
    work: () => Promise<void>,
  ): Promise<boolean> => {
    if (!password) {
      tellFailure(t('security.passwordRequired'));
      return false;
    }
    const whyNot = (error: unknown) =>
      (error as ApiError).status === 422 ? t('security.passwordIncorrect') : getErrorMessage(error);
    return run(`${action} rejected`, whyNot, work);
  };

  const replaceCodes = (password: string) =>
    withPassword(password, 'Recovery code regeneration', async () => {
      const { recovery_codes } = await apiClient.regenerateRecoveryCodes(password);
      // At once: the old ones are void already, and nobody can ask for these again.
      showDialog({
        title: t('security.newRecoveryCodes'),
        message: `${t('security.recoveryCodesOnce')}\n\n${recovery_codes.join('\n')}`,
        mustAnswer: true,
      });
    });

  const switchOff = (password: string) =>
    withPassword(password, '2FA disable', async () => {
      await apiClient.disableTwoFactor(password);
      tellSuccess(t('security.twoFactorDisabled'));
    });

  const signOut = async (
    question: { title: string; message: string },
    revoke: () => Promise<unknown>,
    failure: 'Device revoke' | 'Bulk device revoke',
  ) => {
    const confirmText = t('security.signOut');
    if (!(await confirm({ ...question, confirmText, isDestructive: true }))) return;
    await run(`${failure} failed`, 'security.signOutFailed', revoke);
  };
  const signOutDevice = ({ id, name }: SignedInDevice) =>
    signOut(
      {
        title: t('security.signOutDevice'),
        message: t('security.signOutDeviceConfirm', { name }),
      },
      () => apiClient.revokeDevice(id),
      'Device revoke',
    );
  const signOutOthers = () =>
    signOut(
      { title: t('security.signOutOthers'), message: t('security.signOutOthersConfirm') },
      apiClient.revokeOtherDevices,
      'Bulk device revoke',
    );

  return {
    security,
    isLoading,
    isBusy,
    setup,
    isPasswordAsked,
    load,
    startSetup,
    confirmSetup,
    cancelSetup: () => setSetup(null),
    replaceCodes,
    switchOff,
    signOutDevice,
    signOutOthers,
  };
}

export type AccountSecurity = ReturnType<typeof useAccountSecurity>;
