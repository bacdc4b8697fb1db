export const navigation = {
  home: 'Domů',
  athletes: 'Spor\u00adtovci',
  calendar: 'Kalen\u00addář',
  shooting: 'Střelba',
  settings: 'Nasta\u00advení',
};
