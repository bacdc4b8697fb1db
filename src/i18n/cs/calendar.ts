export const calendar = {
  events: 'Akce',
  planCalendar: 'Tréninkový kalendář',
  noActivityForDate: 'Na tento den tu nic není',
  view: { week: 'Týden', month: 'Měsíc' },
  legend: { completed: 'Splněno', partial: 'Zčásti', missed: 'Nesplněno', planned: 'V plánu' },
};
