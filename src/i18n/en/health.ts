export const health = {
  dataTypes: {
    sleep: 'Sleep',
    fitnessMetrics: 'Fitness Metrics',
  },
  sleep: { stages: { deep: 'Deep', rem: 'REM' } },
  workouts: { imported: 'Imported from Health' },
};
