export const health = {
  dataTypes: {
    sleep: 'Sleep',
    fitnessMetrics: 'Fitness Metrics',
  },
  sleep: { title: 'Sleep', stages: { deep: 'Deep', rem: 'REM' } },
  metrics: { weight: 'Weight', restingHr: 'Resting HR' },
  chart: {
    tapHint: 'Tap a point for its value',
    windowDays_one: '{{count}}d',
    windowDays_other: '{{count}}d',
  },
  workouts: { imported: 'Imported from Health' },
};
