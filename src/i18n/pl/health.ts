export const health = {
  dataTypes: {
    sleep: 'Sen',
    fitnessMetrics: 'Wskaźniki kondycji',
  },
  sleep: { stages: { deep: 'Głęboki', rem: 'REM' } },
  workouts: { imported: 'Zaimportowano z Health Connect' },
};
