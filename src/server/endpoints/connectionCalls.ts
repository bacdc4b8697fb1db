import type {
  AthleteConnection,
  DiscoveredAthlete,
  InvitationInfo,
} from '@/features/sharing/model/athleteConnection';
import type { ApiRequests } from '../apiRequests';
import { path } from './path';

type Answer = { data: AthleteConnection };

export const connectionCalls = (api: ApiRequests) => ({
  // The coach's side: one connection for each athlete.
  getAthleteConnection: (athleteId: string) =>
    api.get<{ connection?: AthleteConnection | null }>(path`/athletes/${athleteId}/connection`),
  inviteAthleteConnection: (athleteId: string, email: string) =>
    api.post<Answer>(path`/athletes/${athleteId}/connection/invite`, { email }),
  cancelAthleteConnectionInvite: (athleteId: string) =>
    api.delete(path`/athletes/${athleteId}/connection/invite`),
  resendAthleteConnectionInvite: (athleteId: string) =>
    api.post<Answer>(path`/athletes/${athleteId}/connection/resend`),
  approveAthleteConnection: (athleteId: string) =>
    api.post<Answer>(path`/athletes/${athleteId}/connection/approve`),
  rejectAthleteConnectionRequest: (athleteId: string) =>
    api.delete(path`/athletes/${athleteId}/connection/reject`),

  // The athlete's side.
  getMyConnections: () => api.get<{ data: AthleteConnection[] }>('/my-connections'),
  discoverAthletes: () => api.get<{ data: DiscoveredAthlete[] }>('/my-connections/discover'),
  requestAthleteConnection: (athlete_id: string) =>
    api.post<Answer>('/my-connections/request', { athlete_id }),
  acceptAthleteConnection: (connectionId: string) =>
    api.post(path`/my-connections/${connectionId}/accept`),
  rejectAthleteConnection: (connectionId: string) =>
    api.post(path`/my-connections/${connectionId}/reject`),
  /** The coach's section ends a connection with it too. */
  revokeAthleteConnection: (connectionId: string) =>
    api.delete(path`/my-connections/${connectionId}`),
  getInvitationInfo: (token: string) => api.get<InvitationInfo>(path`/athlete-invite/${token}`),
  acceptConnectionByToken: (token: string) =>
    api.post<{ data?: AthleteConnection | null }>('/my-connections/accept', { token }),
});
