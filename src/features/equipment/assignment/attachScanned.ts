import { showDialog } from '@/app/shared/dialogs';
import { logger } from '@/app/shared/logger';
import { i18n } from '@/i18n';
import { haptics } from '@/ui/haptics';
import { attachEquipmentToAthlete } from '../handOver';
import type { Equipment } from '../model/equipment';

export async function attachScanned({ id, name }: Equipment, athleteId: string): Promise<void> {
  const { t } = i18n;
  try {
    const isNew = await attachEquipmentToAthlete(id, athleteId);
    haptics.success();
    showDialog({
      title: t(isNew ? 'equipment.scanAttached' : 'equipment.scanAlreadyAttached'),
      message: name,
    });
  } catch (error) {
    logger.error('[useScanToAttach] Could not attach scanned equipment:', error);
    showDialog({ title: t('common.error'), message: t('equipment.scanAttachFailed') });
  }
}
