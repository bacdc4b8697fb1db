export const health = {
  dataTypes: {
    sleep: 'Schlaf',
    fitnessMetrics: 'Fitnesswerte',
  },
  sleep: { stages: { deep: 'Tief', rem: 'REM' } },
  workouts: { imported: 'Aus Health Connect importiert' },
};
