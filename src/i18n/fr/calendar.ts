export const calendar = {
  events: 'Événements',
  planCalendar: 'Calendrier d’entraînement',
  noActivityForDate: 'Aucune activité ce jour-là',
  view: { week: 'Semaine', month: 'Mois' },
  legend: { completed: 'Réalisé', partial: 'Partiel', missed: 'Manqué', planned: 'Prévu' },
};
