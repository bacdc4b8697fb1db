export const health = {
  dataTypes: {
    sleep: 'Spánek',
    fitnessMetrics: 'Údaje o kondici',
  },
  sleep: { title: 'Spánek', stages: { deep: 'Hluboký', rem: 'REM' } },
  metrics: { weight: 'Hmotnost', restingHr: 'Klidový tep' },
  chart: {
    tapHint: 'Klepnutím na bod se ukáže hodnota',
    windowDays_one: '{{count}} den',
    windowDays_few: '{{count}} dny',
    windowDays_other: '{{count}} dní',
  },
  workouts: { imported: 'Importováno z Health Connect' },
};
