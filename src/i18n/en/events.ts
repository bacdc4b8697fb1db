export const events = {
  eventName: 'Event name',
  location: 'Location',
  date: 'Date',
  eventType: 'Event type',
  notes: 'Notes',

  searchAthletes: 'Search athletes...',
  viaSharedAthlete: 'Via shared athlete',
  selectEvent: 'Select Event (Optional)',
  noAthletesAssigned: 'No athletes assigned',
  noAthletesAvailable: 'No athletes available',
  eventsForAthlete: 'Events for {{name}}',
  noEventsForAthlete: 'No events for this athlete',
  noEventsAvailable: 'No events available',

  sharedBy: 'Shared by {{name}}',
  noAthletesMatch: 'No athletes match your search',

  types: {
    competition: 'Competition',
    training_camp: 'Training Camp',
    training: 'Training',
    other: 'Other',
  },
};
