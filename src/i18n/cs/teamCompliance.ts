export const teamCompliance = {
  title: 'Plnění plánu v týmu',
  teamAverage: 'Průměr týmu',
  needsAttention: 'Potřebuje pozornost',
  missedMultipleDays: 'Zmeškané dny: {{count}}',
  missedMultipleDays_one: '1 zmeškaný den',
  missedMultipleDays_few: '{{count}} zmeškané dny',
  missedMultipleDays_other: '{{count}} zmeškaných dní',
  lowCompliance: 'Nízké plnění plánu',
  noData: 'Žádný sportovec s aktivním plánem',
};
