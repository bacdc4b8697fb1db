import { useTranslation } from 'react-i18next';
import { exportEventsCsv, exportEventsIcs } from '@/server/documents/eventExports';
import { showDialog } from '@/shared/dialogs';
import { useDocumentExport } from '../useDocumentExport';

/** Asks in which form the user wants the events, and fetches the file. */
export function useEventsExport() {
  const { t } = useTranslation();
  const { isBusy, run } = useDocumentExport();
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
  return { isExporting: isBusy, askAndExport };
}
