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
};
