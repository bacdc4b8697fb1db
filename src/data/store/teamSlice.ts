import type { TeamShare } from '@/features/sharing/model/shares';
import type { AthleteTeam, Team } from '@/features/teams/model/team';
import { dropRow, dropRows } from '../rows';
import { listActions, type SliceCreator } from './slice';

export interface TeamSlice {
  setTeams: (teams: Team[]) => void;
  addTeam: (team: Team) => void;
  updateTeam: (id: string, patch: Partial<Team>) => void;
  /** With its members' links and its shares. */
  deleteTeam: (id: string) => void;
  setTeamShares: (shares: TeamShare[]) => void;
  addTeamShare: (share: TeamShare) => void;
  removeTeamShare: (id: string) => void;
  setAthleteTeams: (links: AthleteTeam[]) => void;
  addAthleteTeam: (link: AthleteTeam) => void;
  updateAthleteTeam: (id: string, patch: Partial<AthleteTeam>) => void;
  removeAthleteTeam: (id: string) => void;
}

export const createTeamSlice: SliceCreator<TeamSlice> = (set) => {
  const teams = listActions(set, 'teams');
  const shares = listActions(set, 'teamShares');
  const links = listActions(set, 'athleteTeams');
  return {
    setTeams: teams.set,
    addTeam: teams.add,
    updateTeam: teams.update,
    deleteTeam: (id) =>
      set((state) => ({
        teams: dropRow(state.teams, id),
        athleteTeams: dropRows(state.athleteTeams, (link) => link.team_id === id),
        teamShares: dropRows(state.teamShares, (share) => share.team_id === id),
      })),
    setTeamShares: shares.set,
    addTeamShare: shares.add,
    removeTeamShare: shares.remove,
    setAthleteTeams: links.set,
    addAthleteTeam: links.add,
    updateAthleteTeam: links.update,
    removeAthleteTeam: links.remove,
  };
};
