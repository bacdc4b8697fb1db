import type { AthleteEquipment } from '@/features/equipment/model/athleteEquipment';
import {
  normalizeEquipmentClickValue,
  normalizeEquipmentClickValues,
} from '@/features/equipment/model/clickValue';
import type { Equipment } from '@/features/equipment/model/equipment';
import type { EquipmentMaintenance } from '@/features/equipment/model/equipmentMaintenance';
import type { EquipmentShare } from '@/features/sharing/model/shares';
import { dropRow, dropRows, patchRows, withPatch } from '../rows';
import { listActions, type SliceCreator } from './slice';

export interface EquipmentSlice {
  /** What the code scanner read, until the screen that opened it takes it. */
  pendingScannedSerial: string | null;
  pendingScannedBarcode: string | null;
  pendingScannedEquipmentIds: string[] | null;
  setEquipment: (equipment: Equipment[]) => void;
  addEquipment: (item: Equipment) => void;
  updateEquipment: (id: string, patch: Partial<Equipment>) => void;
  /** With its assignments and services; its shares stay. */
  deleteEquipment: (id: string) => void;
  setAthleteEquipment: (links: AthleteEquipment[]) => void;
  addAthleteEquipment: (link: AthleteEquipment) => void;
  updateAthleteEquipment: (id: string, patch: Partial<AthleteEquipment>) => void;
  removeAthleteEquipment: (id: string) => void;
  setEquipmentMaintenance: (services: EquipmentMaintenance[]) => void;
  addEquipmentMaintenance: (service: EquipmentMaintenance) => void;
  updateEquipmentMaintenance: (id: string, patch: Partial<EquipmentMaintenance>) => void;
  deleteEquipmentMaintenance: (id: string) => void;
  setEquipmentShares: (shares: EquipmentShare[]) => void;
  addEquipmentShare: (share: EquipmentShare) => void;
  removeEquipmentShare: (id: string) => void;
  setPendingScannedSerial: (serial: string | null) => void;
  setPendingScannedBarcode: (barcode: string | null) => void;
  setPendingScannedEquipmentIds: (ids: string[] | null) => void;
}

export const createEquipmentSlice: SliceCreator<EquipmentSlice> = (set) => {
  const equipment = listActions(set, 'equipment');
  const links = listActions(set, 'athleteEquipment');
  const services = listActions(set, 'equipmentMaintenance');
  const shares = listActions(set, 'equipmentShares');
  return {
    pendingScannedSerial: null,
    pendingScannedBarcode: null,
    pendingScannedEquipmentIds: null,
    setEquipment: (items) => equipment.set(normalizeEquipmentClickValues(items)),
    addEquipment: (item) => equipment.add(normalizeEquipmentClickValue(item)),
    updateEquipment: (id, patch) =>
      set((state) => ({
        equipment: patchRows(
          state.equipment,
          (item) => item.id === id,
          (item) => normalizeEquipmentClickValue(withPatch(item, patch)),
        ),
      })),
    deleteEquipment: (id) =>
      set((state) => ({
        equipment: dropRow(state.equipment, id),
        athleteEquipment: dropRows(state.athleteEquipment, (link) => link.equipment_id === id),
        equipmentMaintenance: dropRows(
          state.equipmentMaintenance,
          (service) => service.equipment_id === id,
        ),
      })),
    setAthleteEquipment: links.set,
    addAthleteEquipment: links.add,
    updateAthleteEquipment: links.update,
    removeAthleteEquipment: links.remove,
    setEquipmentMaintenance: services.set,
    addEquipmentMaintenance: services.add,
    updateEquipmentMaintenance: services.update,
    deleteEquipmentMaintenance: services.remove,
    setEquipmentShares: shares.set,
    addEquipmentShare: shares.add,
    removeEquipmentShare: shares.remove,
    setPendingScannedSerial: (pendingScannedSerial) => set({ pendingScannedSerial }),
    setPendingScannedBarcode: (pendingScannedBarcode) => set({ pendingScannedBarcode }),
    setPendingScannedEquipmentIds: (pendingScannedEquipmentIds) =>
      set({ pendingScannedEquipmentIds }),
  };
};
