export const cycle = {
  dataTypes: {
    cycle: 'Zykluseinträge',
    bbt: 'Messungen der Basaltemperatur',
  },
  chartOverlay: { phaseColors: 'Zyklusphasen in Diagrammen' },
};
