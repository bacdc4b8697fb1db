export const health = {
  dataTypes: {
    sleep: 'Sen',
    fitnessMetrics: 'Wskaźniki kondycji',
  },
  sleep: { title: 'Sen', stages: { deep: 'Głęboki', rem: 'REM' } },
  metrics: { weight: 'Waga', restingHr: 'Tętno spoczynkowe' },
  workouts: { imported: 'Zaimportowano z Health Connect' },
};
