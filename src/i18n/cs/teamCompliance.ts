export const teamCompliance = {
  title: 'Plnění plánu v týmu',
  teamAverage: 'Průměr týmu',
  needsAttention: 'Potřebuje pozornost',
  missedMultipleDays: 'Zmeškané dny: {{count}}',
  missedMultipleDays_one: '1 zmeškaný den',
  missedMultipleDays_few: '{{count}} zmeškané dny',
  missedMultipleDays_other: '{{count}} zmeškaných dnů',
  lowCompliance: 'Plán se plní málo',
  noData: 'Žádný sportovec s aktivním plánem',
};
