export const navigation = {
  home: 'Home',
  athletes: 'Athletes',
  calendar: 'Calendar',
  shooting: 'Shooting',
  settings: 'Settings',
};
