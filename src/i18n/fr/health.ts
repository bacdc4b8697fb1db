export const health = {
  dataTypes: {
    sleep: 'Sommeil',
    fitnessMetrics: 'Mesures de forme',
  },
  sleep: { title: 'Sommeil', stages: { deep: 'Profond', rem: 'Paradoxal' } },
  metrics: { weight: 'Poids', restingHr: 'FC au repos' },
  workouts: { imported: 'Importé depuis Santé Connect' },
};
