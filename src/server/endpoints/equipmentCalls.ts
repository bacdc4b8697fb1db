import type { AthleteEquipment } from '@/features/equipment/model/athleteEquipment';
import type { EquipmentMaintenance } from '@/features/equipment/model/equipmentMaintenance';
import type { EquipmentUsage } from '@/features/equipment/model/equipmentUsage';
import { http } from '@/platform/http';
import type { FileReference } from '@/platform/http.types';
import type { ApiRequests } from '../apiRequests';
import { path } from './path';

export interface CountedEquipment {
  /** Through a rifle, since its last service of the barrel. */
  rounds_since_service?: number | null;
  usage?: EquipmentUsage;
}

export const equipmentCalls = (api: ApiRequests) => ({
  getEquipmentUsage: (equipmentId: string) =>
    api.get<{ data?: CountedEquipment | null }>(path`/equipment/${equipmentId}`),
  uploadEquipmentPhoto: async (equipmentId: string, file: FileReference) =>
    api.uploadFile<{ data: { photo_url?: string } | null }>(
      path`/equipment/${equipmentId}/photo`,
      await http.fileForm('photo', file),
    ),
  getEquipmentMaintenance: (equipmentId: string) =>
    api.get(path`/equipment/${equipmentId}/maintenance`),
  createEquipmentMaintenance: (equipmentId: string, record: Partial<EquipmentMaintenance>) =>
    api.post(path`/equipment/${equipmentId}/maintenance`, record),
  updateEquipmentMaintenance: (
    equipmentId: string,
    maintenanceId: string,
    record: Partial<EquipmentMaintenance>,
  ) => api.put(path`/equipment/${equipmentId}/maintenance/${maintenanceId}`, record),
  deleteEquipmentMaintenance: (equipmentId: string, maintenanceId: string) =>
    api.delete(path`/equipment/${equipmentId}/maintenance/${maintenanceId}`),
  assignAthleteToEquipment: (
    equipmentId: string,
    athlete_id: string,
    extra?: Partial<AthleteEquipment>,
  ) => api.post(path`/equipment/${equipmentId}/athletes`, { athlete_id, ...extra }),
  unassignAthleteFromEquipment: (equipmentId: string, athleteId: string) =>
    api.delete(path`/equipment/${equipmentId}/athletes/${athleteId}`),
});
