export const teamCompliance = {
  title: 'Team Compliance',
  teamAverage: 'Team Average',
  needsAttention: 'Needs Attention',
  missedMultipleDays: '{{count}} missed days',
  missedMultipleDays_one: '1 missed day',
  missedMultipleDays_other: '{{count}} missed days',
  lowCompliance: 'Low compliance rate',
  noData: 'No athletes with active plans',
};
