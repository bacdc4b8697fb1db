export const health = {
  dataTypes: {
    sleep: 'Spánek',
    fitnessMetrics: 'Údaje o kondici',
  },
  sleep: { stages: { deep: 'Hluboký', rem: 'REM' } },
  workouts: { imported: 'Importováno z Health Connect' },
};
