export const events = {
  eventName: 'Event name',
  location: 'Location',
  date: 'Date',
  eventType: 'Event type',
  notes: 'Notes',

  searchAthletes: 'Search athletes...',
  viaSharedAthlete: 'Via shared athlete',
  types: {
    competition: 'Competition',
    training_camp: 'Training Camp',
    training: 'Training',
    other: 'Other',
  },
};
