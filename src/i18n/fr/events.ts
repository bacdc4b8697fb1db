export const events = {
  eventName: 'Nom de l’événement',
  location: 'Lieu',
  date: 'Date',
  eventType: 'Type d’événement',
  notes: 'Notes',

  searchAthletes: 'Rechercher un athlète…',
  viaSharedAthlete: 'Par un athlète partagé',
  types: {
    competition: 'Compétition',
    training_camp: 'Stage',
    training: 'Entraînement',
    other: 'Autre',
  },
};
