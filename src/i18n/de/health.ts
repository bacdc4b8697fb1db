export const health = {
  dataTypes: {
    sleep: 'Schlaf',
    fitnessMetrics: 'Fitnesswerte',
  },
  sleep: { title: 'Schlaf', stages: { deep: 'Tief', rem: 'REM' } },
  metrics: { weight: 'Gewicht', restingHr: 'Ruhepuls' },
  workouts: { imported: 'Aus Health Connect importiert' },
};
