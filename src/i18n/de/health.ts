export const health = {
  dataTypes: {
    sleep: 'Schlaf',
    fitnessMetrics: 'Fitnesswerte',
  },
  workouts: { imported: 'Aus Health Connect importiert' },
};
