export const stopwatch = {
  total: 'Gesamt',
  best: 'Beste',
  average: 'Schnitt',
  lapNumber: 'Runde',
};
