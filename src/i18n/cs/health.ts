export const health = {
  dataTypes: {
    sleep: 'Spánek',
    fitnessMetrics: 'Údaje o kondici',
  },
  workouts: { imported: 'Importováno z Health Connect' },
};
