export const navigation = {
  home: 'Accueil',
  athletes: 'Ath\u00adlètes',
  calendar: 'Calen\u00addrier',
  shooting: 'Tir',
  settings: 'Para\u00admètres',
};
