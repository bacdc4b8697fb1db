import { confirm, showDialog } from '@/app/shared/dialogs';
import { logger } from '@/app/shared/logger';
import { now, patchRecord } from '@/data/storage/recordChanges';
import { RecordGone } from '@/data/storage/recordEdit';
import { storage } from '@/data/storage/storage';
import { i18n } from '@/i18n';
import { whySaveFailed } from '@/server/whySaveFailed';
import { haptics } from '@/ui/haptics';
import { takeEquipmentBack } from './handOver';
import { type Equipment, isEquipmentRetired } from './model/equipment';

/** Of a shared item only the share ends. Tells whether the item has left the device. */
export async function askToDeleteEquipment(item: Equipment): Promise<boolean> {
  const { t } = i18n;
  const { id, name } = item;
  const isSure = await confirm({
    ...(item.is_shared
      ? {
          title: t('equipment.removeSharedEquipment'),
          message: t('equipment.removeSharedConfirm', { name }),
          confirmText: t('common.remove'),
        }
      : {
          title: t('equipment.deleteEquipment'),
          message: t('equipment.deleteConfirm', { name }),
          confirmText: t('common.delete'),
        }),
    isDestructive: true,
  });
  if (!isSure) return false;
  try {
    await storage.deleteEquipment(id);
    haptics.success();
    return true;
  } catch (error) {
    logger.error('[Equipment] Delete error:', error);
    showDialog({ title: t('common.error'), message: t('equipment.deleteFailed') });
    return false;
  }
}

/** Takes the item out of use, or back into it. */
export async function askToRetire(item: Equipment): Promise<void> {
  const { t } = i18n;
  const { id, name } = item;
  const isRetired = isEquipmentRetired(item);
  const deed = t(isRetired ? 'equipment.unretire' : 'equipment.retire');
  const isSure = await confirm({
    title: deed,
    message: t(isRetired ? 'equipment.unretireConfirm' : 'equipment.retireConfirm', { name }),
    confirmText: deed,
    isDestructive: !isRetired,
  });
  if (!isSure) return;
  const updated_at = now();
  const patch = { retired_at: isRetired ? null : updated_at, updated_at };
  try {
    await storage.change(async (draft) => {
      const isThere = await patchRecord(draft, 'equipment', id, patch, { shown: item });
      if (!isThere) throw new RecordGone();
    });
    haptics.success();
  } catch (error) {
    logger.error('[Equipment] Retire error:', error);
    showDialog({ title: t('common.error'), message: t('equipment.retireFailed') });
  }
}

/** `name` is whichever of the two the page is not about. */
export async function askToTakeBack(
  itemId: string,
  athleteId: string,
  name: string,
): Promise<void> {
  const { t } = i18n;
  const isSure = await confirm({
    title: t('equipment.unassignAthlete'),
    message: t('equipment.unassignAthleteConfirm', { name }),
    confirmText: t('common.remove'),
    isDestructive: true,
  });
  if (!isSure) return;
  try {
    await takeEquipmentBack(itemId, athleteId);
    haptics.success();
  } catch (error) {
    logger.error('[Equipment] Unassign error:', error);
    showDialog({ title: t('common.error'), message: whySaveFailed(error) });
  }
}

/** Tells whether the service is gone. */
export async function askToDeleteService(id: string): Promise<boolean> {
  const { t } = i18n;
  const isSure = await confirm({
    title: t('equipment.deleteMaintenance'),
    message: t('equipment.deleteMaintenanceConfirm'),
    confirmText: t('common.delete'),
    isDestructive: true,
  });
  if (!isSure) return false;
  try {
    await storage.deleteEquipmentMaintenance(id);
    haptics.success();
    return true;
  } catch (error) {
    logger.error('[Equipment] Delete maintenance error:', error);
    showDialog({ title: t('common.error'), message: whySaveFailed(error) });
    return false;
  }
}
