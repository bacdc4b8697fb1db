export const diary = {
  noEntriesThisMonth: 'Diesen Monat noch keine Tagebucheinträge',
  thisMonth: 'Dieser Monat',
  entriesLabel: 'Einträge',
  entriesLabel_one: 'Eintrag',
  entriesLabel_other: 'Einträge',
  planned: 'Geplant',
};
