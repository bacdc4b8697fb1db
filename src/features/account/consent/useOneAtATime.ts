import { useRef, useState } from 'react';
import { useTranslation } from 'react-i18next';
import { showDialog } from '@/app/shared/dialogs';
import { logger } from '@/app/shared/logger';

export interface OneAtATime {
  isBusy: boolean;
  /** Does nothing while something else runs; tells the user of a failure. */
  run: (work: () => Promise<void>) => Promise<void>;
}

/** For a screen whose changes go straight to the server. */
export function useOneAtATime(logPrefix: string): OneAtATime {
  const { t } = useTranslation();
  const [isBusy, setIsBusy] = useState(false);
  const isRunning = useRef(false);
  const run = async (work: () => Promise<void>) => {
    if (isRunning.current) return;
    isRunning.current = true;
    setIsBusy(true);
    try {
      await work();
    } catch (error) {
      logger.error(`${logPrefix} Failed to save:`, error);
      showDialog({ title: t('common.error'), message: t('common.saveFailed') });
    }
    isRunning.current = false;
    setIsBusy(false);
  };
  return { isBusy, run };
}
