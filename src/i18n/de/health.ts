export const health = {
  dataTypes: {
    sleep: 'Schlaf',
    fitnessMetrics: 'Fitnesswerte',
  },
};
