export const health = {
  dataTypes: {
    sleep: 'Sommeil',
    fitnessMetrics: 'Mesures de forme',
  },
};
