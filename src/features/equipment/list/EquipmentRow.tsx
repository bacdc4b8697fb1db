import type { NavigationProp } from '@react-navigation/native';
import { memo } from 'react';
import { useShallow } from 'zustand/react/shallow';
import { rowsBy } from '@/data/rows';
import { useStore } from '@/data/store/useStore';
import { i18n } from '@/i18n';
import { showDialog } from '@/shared/dialogs';
import { recordAccess } from '@/shared/recordAccess';
import type { AthletesRoutes } from '@/shared/routes';
import { carriersOf, carrierText } from '../carriers';
import { askToDeleteEquipment } from '../commands';
import type { Equipment } from '../model/equipment';
import { isMaintenanceOverdue, nextDueRecord } from '../model/equipmentMaintenance';
import { SwipeableEquipmentRow } from './SwipeableEquipmentRow';

type Actions = ReturnType<typeof equipmentActions>;

/** What the rows do, the same functions for all of them. */
export function equipmentActions(navigation: NavigationProp<AthletesRoutes>) {
  const open = ({ id }: Equipment) => navigation.navigate('EquipmentDetail', { equipmentId: id });
  const edit = ({ id }: Equipment) => navigation.navigate('EquipmentForm', { equipmentId: id });
  const remove = (item: Equipment) => void askToDeleteEquipment(item);
  /** All that can be done with the item, as far as the user may. */
  const offer = (item: Equipment) => {
    const { t } = i18n;
    const { canEdit } = recordAccess(item, useStore.getState().user?.id);
    showDialog({
      title: item.name,
      buttons: [
        ...(canEdit ? [{ text: t('common.edit'), onPress: () => edit(item) }] : []),
        {
          text: t(item.is_shared ? 'common.remove' : 'common.delete'),
          style: 'destructive',
          onPress: () => remove(item),
        },
        { text: t('common.cancel'), style: 'cancel' },
      ],
    });
  };
  return { open, edit, remove, offer };
}

interface Props {
  item: Equipment;
  today: string;
  actions: Actions;
}

/** Finds by itself who has the item, and whether a service is overdue. */
export const EquipmentRow = memo(function EquipmentRow({ item, today, actions }: Props) {
  const { canEdit, isOverdue, athleteLabel } = useStore(
    useShallow((state) => {
      const next = nextDueRecord(
        rowsBy(state.equipmentMaintenance, 'equipment_id', item.id),
        today,
      );
      return {
        canEdit: recordAccess(item, state.user?.id).canEdit,
        isOverdue: next !== null && isMaintenanceOverdue(next, today),
        athleteLabel: carrierText(carriersOf(state, item.id)),
      };
    }),
  );
  return (
    <SwipeableEquipmentRow
      equipment={item}
      maintenanceOverdue={isOverdue}
      athleteLabel={athleteLabel}
      onPress={actions.open}
      onOffer={actions.offer}
      onEdit={canEdit ? actions.edit : undefined}
      onDelete={actions.remove}
    />
  );
});
