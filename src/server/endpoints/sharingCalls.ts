import type {
  PendingShare,
  ShareableType,
  ShareRedemption,
  ShareToken,
  TeamReader,
} from '@/features/sharing/model/shares';
import type { SharePermission } from '@/shared/records';
import type { ApiRequests } from '../apiRequests';
import { path } from './path';

/** One account's access to an item, as the server lists it. */
export interface ShareRow {
  id: string;
  shared_with_user_id: string;
  shared_with_email?: string | null;
  shared_with_name?: string | null;
  permission: SharePermission;
}

/** The same four for every kind of item. */
const itemCalls = (api: ApiRequests, items: 'athletes' | 'events' | 'teams' | 'equipment') => ({
  /** Sharing again with the same address changes the permission. */
  share: (id: string, email: string, permission: SharePermission) =>
    api.post<{ data: { shared_with_name?: string | null } | null }>(path`/${items}/${id}/share`, {
      email,
      permission,
    }),
  unshare: (id: string, userId: string) => api.delete(path`/${items}/${id}/share/${userId}`),
  getShares: (id: string) =>
    api.get<{ data?: ShareRow[] | null; is_withheld?: boolean; through_teams?: TeamReader[] }>(
      path`/${items}/${id}/shares`,
    ),
  /** The user gives up an item that another shared. */
  detach: (id: string) => api.delete(path`/${items}/${id}/detach`),
});

export const sharingCalls = (api: ApiRequests) => {
  const athletes = itemCalls(api, 'athletes');
  const events = itemCalls(api, 'events');
  const teams = itemCalls(api, 'teams');
  const equipment = itemCalls(api, 'equipment');
  return {
    shareAthlete: athletes.share,
    shareEvent: events.share,
    shareTeam: teams.share,
    shareEquipment: equipment.share,
    unshareAthlete: athletes.unshare,
    unshareEvent: events.unshare,
    unshareTeam: teams.unshare,
    unshareEquipment: equipment.unshare,
    getAthleteShares: athletes.getShares,
    getEventShares: events.getShares,
    getTeamShares: teams.getShares,
    getEquipmentShares: equipment.getShares,
    detachAthlete: athletes.detach,
    detachEvent: events.detach,
    detachTeam: teams.detach,
    detachEquipment: equipment.detach,

    getPendingShares: (type: ShareableType, itemId: string) =>
      api.get<{ data?: PendingShare[] | null }>(
        `/pending-shares?type=${encodeURIComponent(type)}&id=${encodeURIComponent(itemId)}`,
      ),
    revokePendingShare: (id: string) => api.delete(path`/pending-shares/${id}`),
    createShareToken: (type: ShareableType, item_id: string, permission: SharePermission) =>
      api.post<{ data: ShareToken }>('/share-tokens', { type, item_id, permission }),
    redeemShareToken: (token: string) =>
      api.post<{ success: boolean; data?: ShareRedemption | null; message?: string }>(
        '/share-tokens/redeem',
        { token },
      ),
  };
};
