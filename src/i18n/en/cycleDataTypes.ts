/** The question for a consent names them, and may come with the first screen. */
export const cycleDataTypes = {
  cycle: 'Cycle records',
  bbt: 'BBT readings',
};
