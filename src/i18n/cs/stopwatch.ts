export const stopwatch = {
  total: 'Celkem',
  best: 'Nejlepší',
  average: 'Průměr',
  lapNumber: 'Kolo',
};
