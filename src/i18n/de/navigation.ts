export const navigation = {
  home: 'Start',
  athletes: 'Athle\u00adten',
  calendar: 'Kalen\u00adder',
  shooting: 'Schießen',
  settings: 'Einstel\u00adlungen',
};
