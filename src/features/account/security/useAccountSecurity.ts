import { useCallback, useEffect, useState } from 'react';
import { useTranslation } from 'react-i18next';
import { confirm, showDialog } from '@/app/shared/dialogs';
import { logger } from '@/app/shared/logger';
import { apiClient } from '@/server/apiClient';
import type { ApiError } from '@/server/apiError';
import type {
  SignedInDevice,
  TwoFactorSetup,
  TwoFactorStatus,
} from '@/server/endpoints/securityCalls';
import { getErrorMessage } from '@/server/errorMessages';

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

  const showError = (message: string) => showDialog({ title: t('common.error'), message });
  const showSuccess = (message: string) => showDialog({ title: t('common.success'), message });

  /** Afterwards it asks the server, also when an action has failed: the answer alone may be lost. */
  const run = async (work: () => Promise<void>, explain: (error: ApiError) => string) => {
    setIsBusy(true);
    try {
      await work();
    } catch (error) {
      showError(explain(error as ApiError));
    }
    await load();
    setIsBusy(false);
  };

  const startSetup = () =>
    run(
      async () => setSetup(await apiClient.startTwoFactorSetup()),
      (error) => {
        logger.warn(`${LOG_PREFIX} Failed to start 2FA setup`, error);
        return t('security.twoFactorSetupFailed');
      },
    );

  const confirmSetup = async (typed: string) => {
    const code = typed.trim();
    if (!code) return showError(t('security.twoFactorCodeRequired'));
    await run(
      async () => {
        await apiClient.confirmTwoFactor(code);
        showSuccess(t('security.twoFactorEnabled'));
      },
      (error) => {
        logger.warn(`${LOG_PREFIX} 2FA confirm rejected`, error.error_code);
        if (error.status !== 422) return getErrorMessage(error);
        const isExpired = error.error_code === 'TWO_FACTOR_SETUP_EXPIRED';
        return t(isExpired ? 'security.twoFactorSetupExpired' : 'security.twoFactorInvalidCode');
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
      showError(t('security.passwordRequired'));
      return false;
    }
    let isDone = false;
    await run(
      async () => {
        await work();
        isDone = true;
      },
      (error) => {
        logger.warn(`${LOG_PREFIX} ${action} rejected`, error);
        return error.status === 422 ? t('security.passwordIncorrect') : getErrorMessage(error);
      },
    );
    return isDone;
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
      showSuccess(t('security.twoFactorDisabled'));
    });

  const signOut = async (
    question: { title: string; message: string },
    revoke: () => Promise<unknown>,
    failure: 'Device revoke' | 'Bulk device revoke',
  ) => {
    const confirmText = t('security.signOut');
    if (!(await confirm({ ...question, confirmText, isDestructive: true }))) return;
    await run(
      async () => void (await revoke()),
      (error) => {
        logger.warn(`${LOG_PREFIX} ${failure} failed`, error);
        return t('security.signOutFailed');
      },
    );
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
