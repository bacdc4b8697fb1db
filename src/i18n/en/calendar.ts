export const calendar = {
  events: 'Events',
  planCalendar: 'Training Calendar',
  noActivityForDate: 'No activity for this date',
  view: { week: 'Week', month: 'Month' },
  legend: { completed: 'Completed', partial: 'Partial', missed: 'Missed', planned: 'Planned' },
};
