export const health = {
  dataTypes: {
    sleep: 'Sleep',
    fitnessMetrics: 'Fitness Metrics',
  },
  workouts: { imported: 'Imported from Health' },
};
