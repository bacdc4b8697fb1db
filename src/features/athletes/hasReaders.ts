import { rowsBy } from '@/data/rows';
import type { AppState } from '@/data/store/useStore';

type Records = Pick<AppState, 'athletes' | 'athleteShares' | 'athleteTeams' | 'teams' | 'user'>;

/** Whether anybody but the user sees the athlete. */
export function hasReaders(
  { athletes, athleteShares, athleteTeams, teams, user }: Records,
  athleteId: string,
): boolean {
  const isOthers = (row: { user_id?: string | null } | undefined) =>
    String(row?.user_id) !== String(user?.id);
  return (
    isOthers(rowsBy(athletes, 'id', athleteId)[0]) ||
    rowsBy(athleteShares, 'athlete_id', athleteId).length > 0 ||
    rowsBy(athleteTeams, 'athlete_id', athleteId).some(({ team_id }) =>
      isOthers(rowsBy(teams, 'id', team_id)[0]),
    )
  );
}
