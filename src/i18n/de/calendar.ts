export const calendar = {
  events: 'Termine',
  planCalendar: 'Trainingskalender',
  noActivityForDate: 'An diesem Tag ist nichts eingetragen',
  view: { week: 'Woche', month: 'Monat' },
  legend: {
    completed: 'Erledigt',
    partial: 'Teilweise',
    missed: 'Verpasst',
    planned: 'Geplant',
  },
};
