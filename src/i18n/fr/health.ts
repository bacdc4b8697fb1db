export const health = {
  dataTypes: {
    sleep: 'Sommeil',
    fitnessMetrics: 'Mesures de forme',
  },
  workouts: { imported: 'Importé depuis Santé Connect' },
};
