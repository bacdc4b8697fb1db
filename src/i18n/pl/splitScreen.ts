export const splitScreen = {
  title: 'Podzielony ekran',
  enable: 'Podziel ekran',
  description: 'Dwóch zawodników obok siebie',
  tabletOnly: 'Tylko na tabletach',
  selectAthlete: 'Wybierz zawodnika',
  leftPane: 'Lewa połowa',
  rightPane: 'Prawa połowa',
  topPane: 'Górna połowa',
  bottomPane: 'Dolna połowa',
  needsEvent:
    'Dwóch zawodników obok siebie można zapisywać tylko w ramach wydarzenia. Najpierw wybierz je nad tarczą.',
  sameAthleteWarning: 'Wybierz innego zawodnika do każdej połowy',
};
