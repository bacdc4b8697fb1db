export const teamCompliance = {
  title: 'Planerfüllung im Team',
  teamAverage: 'Team im Schnitt',
  needsAttention: 'Braucht Aufmerksamkeit',
  missedMultipleDays: '{{count}} verpasste Tage',
  missedMultipleDays_one: '1 verpasster Tag',
  missedMultipleDays_other: '{{count}} verpasste Tage',
  lowCompliance: 'Wenig vom Plan erledigt',
  noData: 'Keine Athleten mit aktivem Plan',
};
