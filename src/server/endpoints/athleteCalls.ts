import type { SharedReadiness } from '@/features/health/model/sharedReadiness';
import type { ApiRequests } from '../apiRequests';
import { keeping } from './keeping';
import { path } from './path';

/** The athlete is the user. */
export const markOfUser = (athleteId: string) => ({
  subject: 'me',
  method: 'PUT',
  path: path`/athletes/${athleteId}/set-my-athlete`,
});

export const athleteCalls = (api: ApiRequests) => ({
  getAthleteStats: (athleteId: string) => api.get(path`/athletes/${athleteId}/stats`),
  getAthleteTrends: (athleteId: string, days = 30, type?: string) =>
    api.get(`${path`/athletes/${athleteId}/trends`}?days=${days}${type ? `&type=${type}` : ''}`),
  /** For those who share it with the user. */
  getReadiness: (athleteId: string) =>
    api.get<{ data: SharedReadiness | null }>(path`/athletes/${athleteId}/readiness`),
  setMyAthlete: (athleteId: string) => {
    const mark = markOfUser(athleteId);
    return keeping(api.put(mark.path), mark);
  },
  clearMyAthlete: () =>
    keeping(api.delete('/user/my-athlete'), {
      subject: 'me',
      method: 'DELETE',
      path: '/user/my-athlete',
    }),
});
