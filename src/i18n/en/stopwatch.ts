export const stopwatch = {
  total: 'Total',
  best: 'Best',
  average: 'Avg',
  lapNumber: 'Lap',
};
