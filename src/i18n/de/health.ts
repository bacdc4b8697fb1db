export const health = {
  dataTypes: {
    sleep: 'Schlaf',
    fitnessMetrics: 'Fitnesswerte',
  },
  sleep: { title: 'Schlaf', stages: { deep: 'Tief', rem: 'REM' } },
  metrics: { weight: 'Gewicht', restingHr: 'Ruhepuls' },
  chart: {
    tapHint: 'Punkt antippen, um den Wert zu sehen',
    windowDays_one: '{{count}} Tag',
    windowDays_other: '{{count}} Tage',
  },
  workouts: { imported: 'Aus Health Connect importiert' },
  storeStatus: {
    available: 'Health Connect ist bereit',
    not_installed: 'Health Connect ist nicht installiert. Sie finden es im Google Play Store.',
    update_required: 'Health Connect braucht eine Aktualisierung aus dem Google Play Store.',
    error: 'Health Connect ist auf diesem Gerät nicht erreichbar.',
  },
};
