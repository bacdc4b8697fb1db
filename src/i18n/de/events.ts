export const events = {
  eventName: 'Name des Termins',
  location: 'Ort',
  date: 'Datum',
  eventType: 'Art des Termins',
  notes: 'Notizen',

  searchAthletes: 'Athleten suchen…',
  viaSharedAthlete: 'Über geteilten Athleten',
  selectEvent: 'Termin wählen (optional)',
  noAthletesAssigned: 'Keine Athleten eingetragen',
  noAthletesAvailable: 'Keine Athleten verfügbar',
  eventsForAthlete: 'Termine von {{name}}',
  noEventsForAthlete: 'Keine Termine für diesen Athleten',
  noEventsAvailable: 'Keine Termine verfügbar',

  sharedBy: 'Geteilt von {{name}}',
  noAthletesMatch: 'Keine Athleten gefunden',

  types: {
    competition: 'Wettkampf',
    training_camp: 'Trainingslager',
    training: 'Training',
    other: 'Sonstiges',
  },
};
