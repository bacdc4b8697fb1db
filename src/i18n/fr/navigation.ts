export const navigation = {
  home: 'Accueil',
  athletes: 'Athlètes',
  calendar: 'Calendrier',
  shooting: 'Tir',
  settings: 'Paramètres',
};
