export const hrZones = {
  suggestion: {
    title:
      'Your highest recorded HR is {{observed}} bpm, well above the {{assumed}} bpm we are assuming.',
    body: 'Your training load is currently scored against a maximum heart rate estimated from your age. Based on {{count}} recorded sessions in the last year, these zones fit the heart rates you are actually recording.',
    body_one:
      'Your training load is currently scored against a maximum heart rate estimated from your age. Based on 1 recorded session in the last year, these zones fit the heart rates you are actually recording.',
    body_other:
      'Your training load is currently scored against a maximum heart rate estimated from your age. Based on {{count}} recorded sessions in the last year, these zones fit the heart rates you are actually recording.',
    dated:
      'Applies from today onward. Training you have already logged keeps the numbers it was scored with.',
    accept: 'Use {{bpm}} bpm',
    notNow: 'Not now',
  },
  title: 'Training Zones',
  subtitle: 'Configure HR zones for accurate training intensity',
  maxHR: 'Maximum Heart Rate',
  calculateFromAge: 'Calculate from age',
  ageBasedValue: '{{maxHR}} bpm (Tanaka formula: 208 − 0.7 × age)',
  noBirthDate: 'No birth date set (using {{defaultMaxHR}} bpm default)',
  manualMaxHR: 'Manual',
  bpm: 'bpm',
  effectiveMaxHR: 'Effective max HR',
  zoneThresholds: 'Zone Thresholds',
  thresholdsDescription: 'The heart rate at which each zone ends',
  dragToAdjust: 'Drag the handles or tap to enter BPM values',
  resetToDefaults: 'Reset to defaults',
  resetTitle: 'Reset to Defaults?',
  resetMessage: 'This will reset all zone thresholds to default values (60/70/80/90%).',
  recalculateZones: 'Recalculate zones from max HR',
  zones: {
    recovery: 'Recovery',
    endurance: 'Endurance',
    tempo: 'Tempo',
    threshold: 'Threshold',
    vo2max: 'VO2max',
  },
};
