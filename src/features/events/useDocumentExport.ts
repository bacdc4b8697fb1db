import { i18n } from '@/i18n';
import type { DocumentResult } from '@/server/documents/shareDownload';
import { syncManager } from '@/server/syncManager';
import { tellFailure } from '@/shared/dialogs';
import { logger } from '@/shared/logger';
import { useOneAtATime } from '@/ui/hooks/useOneAtATime';

/** Fetches a document that the server writes from what it has: first it gets what waits here. */
export function useDocumentExport() {
  const { isBusy, run } = useOneAtATime();
  const fetch = (fetchDocument: () => Promise<DocumentResult>) =>
    run('[useDocumentExport] Export failed:', 'export.failed', async () => {
      const { success: isSynced } = await syncManager.forceSync({ exportMode: true });
      if (!isSynced) logger.warn('[useDocumentExport] Sync failed, the document may lack changes');
      const { success, error } = await fetchDocument();
      if (!success) tellFailure(error || i18n.t('export.failed'));
    });
  return { isBusy, run: fetch };
}
