export const teams = {
  title: 'Teams',
  name: 'Team Name',
  description: 'Description',
  color: 'Color',
  teams: 'Teams',
  sharedBy: 'Shared by {{name}}',
  noTeams: 'No teams yet',
  searchTeams: 'Search teams...',
  noTeamsMatch: 'No teams match your search',
  athleteCount: '{{count}} athletes',
  athleteCount_one: '1 athlete',
  athleteCount_other: '{{count}} athletes',
};
