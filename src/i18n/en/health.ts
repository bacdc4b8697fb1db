export const health = {
  dataTypes: {
    sleep: 'Sleep',
    fitnessMetrics: 'Fitness Metrics',
  },
};
