export const navigation = {
  home: 'Domů',
  athletes: 'Sportovci',
  calendar: 'Kalendář',
  shooting: 'Střelba',
  settings: 'Nastavení',
};
