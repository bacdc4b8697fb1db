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
  storeStatus: {
    available: 'Health Connect je připravený',
    not_installed: 'Health Connect není nainstalovaný. Najdete ho v obchodě Google Play.',
    update_required: 'Health Connect potřebuje aktualizaci z obchodu Google Play.',
    error: 'Health Connect na tomto zařízení neodpovídá.',
  },
};
