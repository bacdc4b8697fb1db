import type { Athlete } from '@/features/athletes/model/athlete';
import type { Equipment } from '@/features/equipment/model/equipment';
import type { ShootingSession } from '@/features/shooting/model/shootingSession';
import type { Shot } from '@/features/shooting/model/shot';
import type { ApiRequests, RequestOptions } from '../apiRequests';
import type { ConflictStrategy } from '../conflictRules';

/** Everything of a kind that the user may see, and a synchronisation in its plain form. */
export const collectionCalls = (api: ApiRequests) => ({
  getAthletes: () => api.get<{ data: Athlete[] }>('/athletes'),
  getShootingSessions: () =>
    api.get<{ data: (ShootingSession & { shots?: Shot[] })[] }>('/shooting-sessions'),
  getEquipment: () => api.get<{ data: Equipment[] }>('/equipment'),
  getEvents: () => api.get('/events'),
  sync: (last_synced_at: string | null, changes: object, options?: RequestOptions) =>
    api.post('/sync', { last_synced_at, changes }, options),
  resolveConflict: (type: string, id: string, resolution: ConflictStrategy, local_data?: object) =>
    api.post('/sync/resolve-conflict', { type, id, resolution, local_data }),
});
