export const health = {
  dataTypes: {
    sleep: 'Sen',
    fitnessMetrics: 'Wskaźniki kondycji',
  },
  workouts: { imported: 'Zaimportowano z Health Connect' },
};
