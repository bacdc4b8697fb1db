import type { NavigationProp } from '@react-navigation/native';
import { memo, useMemo } from 'react';
import { useShallow } from 'zustand/react/shallow';
import { rowsBy } from '@/data/rows';
import { useStore } from '@/data/store/useStore';
import { i18n } from '@/i18n';
import { showDialog } from '@/shared/dialogs';
import { recordAccess } from '@/shared/recordAccess';
import type { AthletesRoutes } from '@/shared/routes';
import { useSeenState } from '@/ui/hooks/useSeenState';
import { carriersOf, carrierText } from '../carriers';
import { askToDeleteEquipment } from '../commands';
import type { Equipment } from '../model/equipment';
import { isMaintenanceOverdue, nextDueRecord } from '../model/equipmentMaintenance';
import { isServiceDue, lastBarrelService } from '../model/equipmentUsage';
import { ownUsage } from '../ownUsage';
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

/** Finds by itself who has the item, and whether a service is due. */
export const EquipmentRow = memo(function EquipmentRow(props: Props) {
  const { type, service_interval_rounds } = props.item;
  const isCounted = type === 'rifle' && Boolean(service_interval_rounds);
  return isCounted ? <CountedRifle {...props} /> : <Row {...props} />;
});

/** Apart from the others: a long list of skis has no rounds to follow. */
function CountedRifle(props: Props) {
  return <Row {...props} isServiceDue={useHasRoundsForService(props)} />;
}

function Row({ item, today, actions, isServiceDue }: Props & { isServiceDue?: boolean }) {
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
      isServiceDue={isServiceDue}
      athleteLabel={athleteLabel}
      onPress={actions.open}
      onOffer={actions.offer}
      onEdit={canEdit ? actions.edit : undefined}
      onDelete={actions.remove}
    />
  );
}

/** As far as this device knows them. */
function useHasRoundsForService({ item, today }: Props): boolean {
  const { id } = item;
  const sessions = useSeenState((state) => rowsBy(state.shootingSessions, 'equipment_id', id));
  const shots = useSeenState((state) => state.shots);
  const served = useSeenState((state) =>
    lastBarrelService(rowsBy(state.equipmentMaintenance, 'equipment_id', id), today),
  );
  return useMemo(
    () => isServiceDue(item, ownUsage(id, sessions, shots, served).shots),
    [item, id, sessions, shots, served],
  );
}
