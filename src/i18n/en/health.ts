export const health = {
  dataTypes: {
    sleep: 'Sleep',
    fitnessMetrics: 'Fitness Metrics',
  },
  sleep: { title: 'Sleep', stages: { deep: 'Deep', rem: 'REM' } },
  metrics: { weight: 'Weight', restingHr: 'Resting HR' },
  workouts: { imported: 'Imported from Health' },
};
