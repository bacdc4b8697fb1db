export const health = {
  dataTypes: {
    sleep: 'Spánek',
    fitnessMetrics: 'Údaje o kondici',
  },
  sleep: { title: 'Spánek', stages: { deep: 'Hluboký', rem: 'REM' } },
  metrics: { weight: 'Hmotnost', restingHr: 'Klidový tep' },
  workouts: { imported: 'Importováno z Health Connect' },
};
