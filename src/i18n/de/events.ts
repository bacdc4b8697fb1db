export const events = {
  eventName: 'Name des Termins',
  location: 'Ort',
  date: 'Datum',
  eventType: 'Art des Termins',
  notes: 'Notizen',

  searchAthletes: 'Athleten suchen…',
  viaSharedAthlete: 'Über geteilten Athleten',
  types: {
    competition: 'Wettkampf',
    training_camp: 'Trainingslager',
    training: 'Training',
    other: 'Sonstiges',
  },
};
