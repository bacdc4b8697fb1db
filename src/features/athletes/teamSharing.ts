import type { SharePermission } from '@/app/shared/records';
import { rowsBy } from '@/data/rows';
import type { AppState } from '@/data/store/useStore';

export interface TeamSharingInfo {
  /** At least one, in the order of the list of teams. */
  teamNames: string[];
  permission: SharePermission;
}

type Records = Pick<AppState, 'user' | 'athletes' | 'teams' | 'athleteTeams'>;

/** How another coach's athlete is seen through shared teams; null when a share of their own decides. */
export function teamSharingInfo(records: Records, athleteId: string): TeamSharingInfo | null {
  const { user, athletes, teams, athleteTeams } = records;
  const athlete = rowsBy(athletes, 'id', athleteId)[0];
  const isOwn = user && String(athlete?.user_id) === String(user.id);
  if (!athlete || athlete.is_shared === true || isOwn) return null;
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
