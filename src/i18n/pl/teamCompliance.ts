export const teamCompliance = {
  title: 'Realizacja planu w drużynie',
  teamAverage: 'Średnia drużyny',
  needsAttention: 'Wymaga uwagi',
  missedMultipleDays: 'Opuszczone dni: {{count}}',
  missedMultipleDays_one: '{{count}} opuszczony dzień',
  missedMultipleDays_few: '{{count}} opuszczone dni',
  missedMultipleDays_many: '{{count}} opuszczonych dni',
  missedMultipleDays_other: '{{count}} opuszczonego dnia',
  lowCompliance: 'Niska realizacja planu',
  noData: 'Nie ma zawodników z aktywnym planem',
};
