export const stopwatch = {
  total: 'Total',
  best: 'Meilleur',
  average: 'Moy.',
  lapNumber: 'Tour',
};
