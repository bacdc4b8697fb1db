import { useRef, useState } from 'react';
import { useTranslation } from 'react-i18next';
import { showDialog } from '@/app/shared/dialogs';
import { logger } from '@/app/shared/logger';
import type { DocumentResult } from '@/server/documents/shareDownload';
import { syncManager } from '@/server/syncManager';

/** Fetches a document that the server writes from what it has: first it gets what waits here. */
export function useDocumentExport() {
  const { t } = useTranslation();
  const [isBusy, setIsBusy] = useState(false);
  // Two quick taps see the same `isBusy`.
  const hasBegun = useRef(false);
  const run = async (fetchDocument: () => Promise<DocumentResult>) => {
    if (hasBegun.current) return;
    hasBegun.current = true;
    setIsBusy(true);
    const { success: isSynced } = await syncManager.forceSync({ exportMode: true });
    if (!isSynced) logger.warn('[useDocumentExport] Sync failed, the document may lack changes');
    const { success, error } = await fetchDocument();
    hasBegun.current = false;
    setIsBusy(false);
    if (!success) showDialog({ title: t('common.error'), message: error || t('export.failed') });
  };
  return { isBusy, run };
}
