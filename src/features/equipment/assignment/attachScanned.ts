import { i18n } from '@/i18n';
import { showDialog } from '@/shared/dialogs';
import { haptics } from '@/ui/haptics';
import { orTell } from '@/ui/orTell';
import { attachEquipmentToAthlete } from '../handOver';
import type { Equipment } from '../model/equipment';

export async function attachScanned({ id, name }: Equipment, athleteId: string): Promise<void> {
  const { t } = i18n;
  const logLine = '[useScanToAttach] Could not attach scanned equipment:';
  await orTell(logLine, 'equipment.scanAttachFailed', async () => {
    const isNew = await attachEquipmentToAthlete(id, athleteId);
    haptics.success();
    showDialog({
      title: t(isNew ? 'equipment.scanAttached' : 'equipment.scanAlreadyAttached'),
      message: name,
    });
  });
}
