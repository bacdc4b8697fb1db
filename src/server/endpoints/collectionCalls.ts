import type { Athlete } from '@/features/athletes/model/athlete';
import type { Equipment } from '@/features/equipment/model/equipment';
import type { ShootingSession } from '@/features/shooting/model/shootingSession';
import type { Shot } from '@/features/shooting/model/shot';
import type { ApiRequests } from '../apiRequests';

/** Everything of a kind that the user may see. */
export const collectionCalls = (api: ApiRequests) => ({
  getAthletes: () => api.get<{ data: Athlete[] }>('/athletes'),
  getShootingSessions: () =>
    api.get<{ data: (ShootingSession & { shots?: Shot[] })[] }>('/shooting-sessions'),
  getEquipment: () => api.get<{ data: Equipment[] }>('/equipment'),
  getEvents: () => api.get('/events'),
});
