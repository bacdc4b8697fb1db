export const teams = {
  title: 'Teams',
  name: 'Team Name',
  description: 'Description',
  color: 'Color',
};
