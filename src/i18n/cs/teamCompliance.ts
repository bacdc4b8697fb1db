export const teamCompliance = {
  title: 'Plnění plánu v týmu',
  teamAverage: 'Průměr týmu',
  needsAttention: 'Potřebuje pozornost',
  missedMultipleDays: 'Nesplněné dny: {{count}}',
  missedMultipleDays_one: '1 nesplněný den',
  missedMultipleDays_few: '{{count}} nesplněné dny',
  missedMultipleDays_other: '{{count}} nesplněných dní',
  lowCompliance: 'Nízké plnění plánu',
  noData: 'Žádný sportovec s aktivním plánem',
};
