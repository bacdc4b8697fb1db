import { useTranslation } from 'react-i18next';
import { rowsBy } from '@/data/rows';
import { useStore } from '@/data/store/useStore';
import { downloadAndSharePdf, exportEventStartListPdf } from '@/server/documents/pdfDocuments';
import { toDateString } from '@/shared/days';
import { showDialog } from '@/shared/dialogs';
import { withoutAccents } from '@/shared/search';
import { HeaderButton } from '@/ui/components/HeaderButton';
import { DownloadIcon } from '@/ui/icons/actionIcons';
import type { Event } from '../model/event';
import { useDocumentExport } from '../useDocumentExport';

/** Everyone's shooting, or the start list, as a file. */
export function EventPdfButton({ event: { id, name } }: { event: Event }) {
  const { t } = useTranslation();
  const { isBusy, run } = useDocumentExport();
  const refuse = (message: string) => showDialog({ title: t('export.noData'), message });
  const exportShootings = () => {
    const { shootingSessions } = useStore.getState();
    const nothing = t('export.noSessionsInEvent');
    if (rowsBy(shootingSessions, 'event_id', id).length === 0) return refuse(nothing);
    const day = toDateString(new Date());
    const fileName = `${withoutAccents(name).replace(/[^a-zA-Z0-9]/g, '_')}_shootings_${day}.pdf`;
    const address = `/events/${encodeURIComponent(id)}/shooting-pdf`;
    const options = { exportMode: true, notFoundMessage: nothing };
    void run(() => downloadAndSharePdf(address, fileName, options));
  };
  const exportStartList = () => {
    const { eventAthletes } = useStore.getState();
    if (rowsBy(eventAthletes, 'event_id', id).length === 0) {
      return refuse(t('export.noAthletesInEvent'));
    }
    void run(() => exportEventStartListPdf(id, name, { exportMode: true }));
  };
  const choose = () =>
    showDialog({
      title: t('export.pdf'),
      buttons: [
        { text: t('shooting.shootings'), onPress: exportShootings },
        { text: t('export.startList'), onPress: exportStartList },
        { text: t('common.cancel'), style: 'cancel' },
      ],
    });
  return (
    <HeaderButton Icon={DownloadIcon} label={t('export.pdf')} isBusy={isBusy} onPress={choose} />
  );
}
