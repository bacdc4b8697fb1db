import type { AppState } from '@/data/store/useStore';
import { athletePermissionsIn } from '@/features/athletes/athletePermissions';
import type { Athlete } from '@/features/athletes/model/athlete';

/** Whether a user may write the athlete's diary, by these records instead of the store's. */
export const canEditAthleteDiary = (
  athlete: Athlete,
  userId: string | null | undefined,
  athleteConnections: AppState['athleteConnections'] = [],
  teams: AppState['teams'] = [],
  athleteTeams: AppState['athleteTeams'] = [],
): boolean => {
  const user = userId ? ({ id: userId } as AppState['user']) : null;
  const records = { user, athletes: [athlete], athleteConnections, teams, athleteTeams };
  return athletePermissionsIn(records, athlete.id).canEdit;
};
