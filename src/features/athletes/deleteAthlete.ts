import { storage } from '@/data/storage/storage';
import { i18n } from '@/i18n';
import { confirm } from '@/shared/dialogs';
import { orTell } from '@/ui/orTell';
import type { Athlete } from './model/athlete';
import { athleteName } from './model/athleteName';

/** With all that hangs on the athlete, here and everywhere; but whoever has an account keeps it all. */
export async function askToDeleteAthlete(athlete: Athlete): Promise<void> {
  const { t } = i18n;
  const [deed, question] = athlete.has_account
    ? ([t('athletes.handOver'), 'athletes.handOverConfirm'] as const)
    : ([t('common.delete'), 'athletes.deleteConfirm'] as const);
  const isSure = await confirm({
    title: deed,
    message: t(question, { name: athleteName(athlete) }),
    confirmText: deed,
    isDestructive: true,
  });
  if (!isSure) return;
  await orTell('[AthletesScreen] Delete error:', 'athletes.deleteFailed', () =>
    storage.deleteAthlete(athlete.id),
  );
}
