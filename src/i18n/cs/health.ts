export const health = {
  dataTypes: {
    sleep: 'Spánek',
    fitnessMetrics: 'Údaje o kondici',
  },
};
