export const navigation = {
  home: 'Główna',
  athletes: 'Zawodnicy',
  calendar: 'Kalendarz',
  shooting: 'Strzelanie',
  settings: 'Ustawienia',
};
