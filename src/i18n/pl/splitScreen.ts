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
  sameAthleteWarning: 'Wybierz innego zawodnika do każdej połowy',
};
