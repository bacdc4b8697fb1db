export const cycle = {
  dataTypes: {
    cycle: 'Cycle records',
    bbt: 'BBT readings',
  },
};
