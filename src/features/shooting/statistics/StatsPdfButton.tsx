import { useTranslation } from 'react-i18next';
import type { Athlete } from '@/features/athletes/model/athlete';
import { athleteName } from '@/features/athletes/model/athleteName';
import { useDocumentExport } from '@/features/events/useDocumentExport';
import { exportShootingStatsPdf } from '@/server/documents/exportShootingStatsPdf';
import { HeaderButton } from '@/ui/components/HeaderButton';
import { haptics } from '@/ui/haptics';
import { DownloadIcon } from '@/ui/icons/actionIcons';
import type { AthleteStats } from '../model/stats/athleteStats';

/** The figures that the screen shows, as a document. */
export function StatsPdfButton({ athlete, stats }: { athlete: Athlete; stats: AthleteStats }) {
  const { t } = useTranslation();
  const { isBusy, run } = useDocumentExport();
  const { filter, sessions, current } = stats;
  const write = () => {
    if (!current) return;
    haptics.medium();
    void run(() =>
      exportShootingStatsPdf({
        athleteId: athlete.id,
        athleteName: athleteName(athlete),
        period: filter.period,
        stats: current,
        sessionIds: sessions.map(({ id }) => id),
      }),
    );
  };
  return (
    <HeaderButton
      Icon={DownloadIcon}
      label={t('common.exportPdf')}
      disabled={!current}
      isBusy={isBusy}
      onPress={write}
    />
  );
}
