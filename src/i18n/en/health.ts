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
  storeStatus: {
    available: 'Health Connect is available',
    not_installed: 'Health Connect is not installed. You can get it from the Google Play Store.',
    update_required: 'Health Connect needs an update from the Google Play Store.',
    error: 'Health Connect can’t be reached on this device.',
  },
};
