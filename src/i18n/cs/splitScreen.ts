export const splitScreen = {
  title: 'Rozdělená obrazovka',
  enable: 'Rozdělit obrazovku',
  description: 'Dva sportovci vedle sebe',
  tabletOnly: 'Jen na tabletu',
  selectAthlete: 'Vybrat sportovce',
  leftPane: 'Levá polovina',
  rightPane: 'Pravá polovina',
  topPane: 'Horní polovina',
  bottomPane: 'Dolní polovina',
  needsEvent:
    'Dva sportovce vedle sebe lze zapisovat jen v rámci akce. Nejdřív ji vyberte nad terčem.',
  sameAthleteWarning: 'Vyberte do každé poloviny jiného sportovce',
};
