export const navigation = {
  home: 'Główna',
  athletes: 'Zawod\u00adnicy',
  calendar: 'Kalen\u00addarz',
  shooting: 'Strzelanie',
  settings: 'Usta\u00adwienia',
};
