export const events = {
  eventName: 'Název akce',
  location: 'Místo',
  date: 'Datum',
  eventType: 'Typ akce',
  notes: 'Poznámky',

  searchAthletes: 'Hledat sportovce…',
  viaSharedAthlete: 'Přes sdíleného sportovce',
  selectEvent: 'Vybrat akci (nepovinné)',
  noAthletesAssigned: 'K akci nejsou přiřazeni žádní sportovci',
  noAthletesAvailable: 'Žádní sportovci k dispozici',
  eventsForAthlete: 'Akce – {{name}}',
  noEventsForAthlete: 'Tento sportovec nemá žádné akce',
  noEventsAvailable: 'Žádné akce k dispozici',

  sharedBy: 'Sdílí {{name}}',
  noAthletesMatch: 'Hledání neodpovídá žádný sportovec',

  types: {
    competition: 'Závody',
    training_camp: 'Soustředění',
    training: 'Trénink',
    other: 'Jiné',
  },
};
