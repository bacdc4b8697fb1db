import { rowsBy } from '@/data/rows';
import type { AppState } from '@/data/store/useStore';
import type { SharePermission } from '@/shared/records';

export interface TeamSharingInfo {
  /** At least one, in the order of the list of teams. */
  teamNames: string[];
  permission: SharePermission;
}

type Records = Pick<AppState, 'user' | 'athletes' | 'athleteShares' | 'teams' | 'athleteTeams'>;

/** How another coach's athlete is seen through shared teams; null when a share of their own decides. */
export function teamSharingInfo(records: Records, athleteId: string): TeamSharingInfo | null {
  const { user, athletes, athleteShares, teams, athleteTeams } = records;
  const athlete = rowsBy(athletes, 'id', athleteId)[0];
  const isUser = (id: string | null | undefined) => user != null && String(id) === String(user.id);
  if (!athlete || isUser(athlete.user_id)) return null;
  // The athlete's own `is_shared` is true of both ways.
  const shares = rowsBy(athleteShares, 'athlete_id', athleteId);
  if (shares.some((share) => isUser(share.shared_with_user_id))) return null;
  const memberships = new Set(
    rowsBy(athleteTeams, 'athlete_id', athleteId).map(({ team_id }) => team_id),
  );
  if (memberships.size === 0) return null;
  const shared = teams.filter((team) => memberships.has(team.id) && team.is_shared === true);
  if (shared.length === 0) return null;
  return {
    teamNames: shared.map(({ name }) => name),
    permission: shared.some((team) => team.shared_permission === 'edit') ? 'edit' : 'view',
  };
}
