export const events = {
  eventName: 'Nazwa wydarzenia',
  location: 'Miejsce',
  date: 'Data',
  eventType: 'Rodzaj wydarzenia',
  notes: 'Notatki',

  searchAthletes: 'Szukaj zawodników…',
  viaSharedAthlete: 'Przez udostępnionego zawodnika',
  types: {
    competition: 'Zawody',
    training_camp: 'Zgrupowanie',
    training: 'Trening',
    other: 'Inne',
  },
};
