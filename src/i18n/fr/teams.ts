export const teams = {
  title: 'Équipes',
  name: 'Nom de l’équipe',
  description: 'Description',
  color: 'Couleur',
};
