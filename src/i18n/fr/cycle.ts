export const cycle = {
  dataTypes: {
    cycle: 'Cycles enregistrés',
    bbt: 'Relevés de température basale',
  },
  chartOverlay: { phaseColors: 'Couleurs des phases sur les graphiques' },
};
