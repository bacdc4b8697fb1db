export const teams = {
  title: 'Teams',
  name: 'Teamname',
  description: 'Beschreibung',
  color: 'Farbe',
};
