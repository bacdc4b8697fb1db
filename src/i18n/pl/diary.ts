export const diary = {
  noEntriesThisMonth: 'Brak wpisów w dzienniku w tym miesiącu',
  thisMonth: 'W tym miesiącu',
  entriesLabel: 'Wpisy',
  entriesLabel_one: 'Wpis',
  entriesLabel_few: 'Wpisy',
  entriesLabel_many: 'Wpisów',
  entriesLabel_other: 'Wpisu',
  planned: 'Zaplanowane',
};
