export const events = {
  eventName: 'Nom de l’événement',
  location: 'Lieu',
  date: 'Date',
  eventType: 'Type d’événement',
  notes: 'Notes',

  searchAthletes: 'Rechercher un athlète…',
  viaSharedAthlete: 'Par un athlète partagé',
  selectEvent: 'Choisir un événement (facultatif)',
  noAthletesAssigned: 'Aucun athlète inscrit',
  noAthletesAvailable: 'Aucun athlète disponible',
  eventsForAthlete: 'Événements – {{name}}',
  noEventsForAthlete: 'Aucun événement pour cet athlète',
  noEventsAvailable: 'Aucun événement disponible',

  sharedBy: 'Partagé par {{name}}',
  noAthletesMatch: 'Aucun athlète trouvé',

  types: {
    competition: 'Compétition',
    training_camp: 'Stage',
    training: 'Entraînement',
    other: 'Autre',
  },
};
