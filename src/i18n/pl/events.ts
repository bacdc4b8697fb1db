export const events = {
  eventName: 'Nazwa wydarzenia',
  location: 'Miejsce',
  date: 'Data',
  eventType: 'Rodzaj wydarzenia',
  notes: 'Notatki',

  searchAthletes: 'Szukaj zawodników…',
  viaSharedAthlete: 'Przez udostępnionego zawodnika',
  selectEvent: 'Wybierz wydarzenie (opcjonalnie)',
  noAthletesAssigned: 'Brak zgłoszonych zawodników',
  noAthletesAvailable: 'Brak dostępnych zawodników',
  eventsForAthlete: 'Wydarzenia – {{name}}',
  noEventsForAthlete: 'Brak wydarzeń tego zawodnika',
  noEventsAvailable: 'Brak dostępnych wydarzeń',

  sharedBy: 'Udostępnia {{name}}',
  noAthletesMatch: 'Nie znaleziono zawodników',

  types: {
    competition: 'Zawody',
    training_camp: 'Zgrupowanie',
    training: 'Trening',
    other: 'Inne',
  },
};
