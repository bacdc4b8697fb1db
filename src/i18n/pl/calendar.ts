export const calendar = {
  events: 'Wydarzenia',
  planCalendar: 'Kalendarz treningowy',
  noActivityForDate: 'Brak aktywności w tym dniu',
  view: { week: 'Tydzień', month: 'Miesiąc' },
  legend: {
    completed: 'Wykonane',
    partial: 'Częściowo',
    missed: 'Opuszczone',
    planned: 'Zaplanowane',
  },
};
