export const stopwatch = {
  total: 'Razem',
  best: 'Najlepsze',
  average: 'Średnia',
  lapNumber: 'Okr.',
};
