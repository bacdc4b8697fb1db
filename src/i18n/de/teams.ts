export const teams = {
  title: 'Teams',
  name: 'Teamname',
  description: 'Beschreibung',
  color: 'Farbe',
  teams: 'Teams',
  sharedBy: 'Geteilt über {{name}}',
  noTeams: 'Noch keine Teams',
  searchTeams: 'Teams suchen…',
  noTeamsMatch: 'Keine Teams gefunden',
  athleteCount: '{{count}} Athleten',
  athleteCount_one: '1 Athlet',
  athleteCount_other: '{{count}} Athleten',
};
