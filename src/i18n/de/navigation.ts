export const navigation = {
  home: 'Start',
  athletes: 'Athleten',
  calendar: 'Kalender',
  shooting: 'Schießen',
  settings: 'Einstellungen',
};
