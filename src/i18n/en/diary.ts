export const diary = {
  noEntriesThisMonth: 'No diary entries this month',
  thisMonth: 'This month',
  entriesLabel: 'Entries',
  entriesLabel_one: 'Entry',
  entriesLabel_other: 'Entries',
  planned: 'Planned',
};
