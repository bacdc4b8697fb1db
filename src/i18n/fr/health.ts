export const health = {
  dataTypes: {
    sleep: 'Sommeil',
    fitnessMetrics: 'Mesures de forme',
  },
  sleep: { stages: { deep: 'Profond', rem: 'Paradoxal' } },
  workouts: { imported: 'Importé depuis Santé Connect' },
};
