export const teams = {
  title: 'Týmy',
  name: 'Název týmu',
  description: 'Popis',
  color: 'Barva',
};
