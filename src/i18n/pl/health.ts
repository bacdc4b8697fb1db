export const health = {
  dataTypes: {
    sleep: 'Sen',
    fitnessMetrics: 'Wskaźniki kondycji',
  },
};
