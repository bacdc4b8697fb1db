export const splitScreen = {
  title: 'Écran partagé',
  enable: 'Activer l’écran partagé',
  description: 'Suivre deux athlètes côte à côte',
  tabletOnly: 'Sur tablette uniquement',
  selectAthlete: 'Choisir un athlète',
  leftPane: 'Moitié gauche',
  rightPane: 'Moitié droite',
  topPane: 'Moitié haute',
  bottomPane: 'Moitié basse',
  needsEvent:
    'Deux athlètes côte à côte : il faut un événement. Choisissez-le d’abord, au-dessus de la cible.',
  sameAthleteWarning: 'Choisissez un athlète différent pour chaque moitié',
};
