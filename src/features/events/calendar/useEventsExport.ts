import { useRef, useState } from 'react';
import { useTranslation } from 'react-i18next';
import { showDialog } from '@/app/shared/dialogs';
import { logger } from '@/app/shared/logger';
import { exportEventsCsv, exportEventsIcs } from '@/server/documents/eventExports';
import { syncManager } from '@/server/syncManager';

/** Asks in which form the user wants the events, and fetches the file. */
export function useEventsExport() {
  const { t } = useTranslation();
  const [isExporting, setIsExporting] = useState(false);
  // Two quick taps see the same `isExporting`.
  const hasBegun = useRef(false);
  const run = async (write: typeof exportEventsIcs) => {
    if (hasBegun.current) return;
    hasBegun.current = true;
    setIsExporting(true);
    // The server writes the file from what it has.
    const { success: isSynced } = await syncManager.forceSync({ exportMode: true });
    if (!isSynced) {
      logger.warn('[CalendarScreen] Pre-export sync failed, exporting server state');
    }
    const { success, error } = await write();
    hasBegun.current = false;
    setIsExporting(false);
    if (!success) showDialog({ title: t('common.error'), message: error || t('export.failed') });
  };
  const askAndExport = () =>
    showDialog({
      title: t('events.exportEvents'),
      message: t('events.exportEventsHint'),
      buttons: [
        { text: t('export.addToCalendar'), onPress: () => void run(exportEventsIcs) },
        { text: t('export.csv'), onPress: () => void run(exportEventsCsv) },
        { text: t('common.cancel'), style: 'cancel' },
      ],
    });
  return { isExporting, askAndExport };
}
