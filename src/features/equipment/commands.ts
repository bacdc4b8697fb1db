import { rowsBy } from '@/data/rows';
import { now, patchRecord } from '@/data/storage/recordChanges';
import { RecordGone } from '@/data/storage/recordEdit';
import { storage } from '@/data/storage/storage';
import { useStore } from '@/data/store/useStore';
import { i18n } from '@/i18n';
import { confirm } from '@/shared/dialogs';
import { haptics } from '@/ui/haptics';
import { orTell } from '@/ui/orTell';
import { takeEquipmentBack } from './handOver';
import { type Equipment, isEquipmentRetired } from './model/equipment';

/** Whether the user's coach has handed it to them. */
function isWithUser(itemId: string): boolean {
  const { athleteConnections, athleteEquipment } = useStore.getState();
  return rowsBy(athleteEquipment, 'equipment_id', itemId).some(({ athlete_id }) =>
    rowsBy(athleteConnections, 'athlete_id', athlete_id).some(
      ({ status }) => status === 'accepted',
    ),
  );
}

/** Of a shared item only the share ends. Tells whether the item has left the device. */
export async function askToDeleteEquipment(item: Equipment): Promise<boolean> {
  const { t } = i18n;
  const { id, name } = item;
  const isSure = await confirm({
    ...(item.is_shared
      ? {
          title: t('equipment.removeSharedEquipment'),
          message: t(
            isWithUser(id) ? 'equipment.handBackConfirm' : 'equipment.removeSharedConfirm',
            { name },
          ),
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
  return orTell('[Equipment] Delete error:', 'equipment.deleteFailed', async () => {
    await storage.deleteEquipment(id);
    haptics.success();
  });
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
  await orTell('[Equipment] Retire error:', 'equipment.retireFailed', async () => {
    await storage.change(async (draft) => {
      const isThere = await patchRecord(draft, 'equipment', id, patch, { shown: item });
      if (!isThere) throw new RecordGone();
    });
    haptics.success();
  });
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
  await orTell('[Equipment] Unassign error:', 'common.saveFailed', async () => {
    await takeEquipmentBack(itemId, athleteId);
    haptics.success();
  });
}

/** Tells whether the service is gone. */
export async function askToDeleteService(id: string): Promise<boolean> {
  const { t } = i18n;
  const isSure = await confirm({
    title: t('equipment.deleteMaintenance'),
    about: rowsBy(useStore.getState().equipmentMaintenance, 'id', id)[0]?.service_type,
    message: t('equipment.deleteMaintenanceConfirm'),
    confirmText: t('common.delete'),
    isDestructive: true,
  });
  if (!isSure) return false;
  return orTell('[Equipment] Delete maintenance error:', 'common.deleteFailed', async () => {
    await storage.deleteEquipmentMaintenance(id);
    haptics.success();
  });
}
