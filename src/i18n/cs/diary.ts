export const diary = {
  noEntriesThisMonth: 'Tento měsíc žádné záznamy v deníku',
  thisMonth: 'Tento měsíc',
  entriesLabel: 'Záznamy',
  entriesLabel_one: 'Záznam',
  entriesLabel_few: 'Záznamy',
  entriesLabel_other: 'Záznamů',
  planned: 'V plánu',
};
