import { useEffect, useEffectEvent, useState } from 'react';
import { useTranslation } from 'react-i18next';
import type { TextKey } from '@/i18n/textKey';
import { tellSuccess } from '@/shared/dialogs';
import { logger } from '@/shared/logger';
import type { OneAtATime } from '@/ui/hooks/useOneAtATime';

/** What the user has forbidden, which only the server knows, and the sheet where they change it. */
export function useProcessingChoice<Status>(load: () => Promise<Status>, run: OneAtATime['run']) {
  const { t } = useTranslation();
  const [status, setStatus] = useState<Status | null>(null);
  const [hasFailed, setHasFailed] = useState(false);
  const [isOpen, setIsOpen] = useState(false);

  /** Whether the server answered. */
  const reload = async (): Promise<boolean> => {
    try {
      setStatus(await load());
      setHasFailed(false);
      return true;
    } catch (error) {
      logger.error('[PrivacySettingsScreen] Failed to load a status:', error);
      setHasFailed(true);
      return false;
    }
  };
  const loadFirst = useEffectEvent(reload);
  useEffect(() => {
    void loadFirst();
  }, []);

  const change = (request: () => Promise<unknown>, success: TextKey) =>
    run('[PrivacySettingsScreen] Failed to save:', 'common.saveFailed', async () => {
      await request();
      // What was known no longer holds.
      if (!(await reload())) setStatus(null);
      setIsOpen(false);
      tellSuccess(t(success));
    });

  return {
    status,
    hasFailed,
    reload,
    change,
    isOpen,
    open: () => setIsOpen(true),
    close: () => setIsOpen(false),
  };
}
