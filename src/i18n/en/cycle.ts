export const cycle = {
  dataTypes: {
    cycle: 'Cycle records',
    bbt: 'BBT readings',
  },
  chartOverlay: { phaseColors: 'Phase Colors on Charts' },
};
