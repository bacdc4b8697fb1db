export const teamCompliance = {
  title: 'Suivi du plan de l’équipe',
  teamAverage: 'Moyenne de l’équipe',
  needsAttention: 'À surveiller',
  missedMultipleDays: '{{count}} jours manqués',
  missedMultipleDays_one: '{{count}} jour manqué',
  missedMultipleDays_many: '{{count}} de jours manqués',
  missedMultipleDays_other: '{{count}} jours manqués',
  lowCompliance: 'Plan peu suivi',
  noData: 'Aucun athlète avec un plan actif',
};
