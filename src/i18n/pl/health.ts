export const health = {
  dataTypes: {
    sleep: 'Sen',
    fitnessMetrics: 'Wskaźniki kondycji',
  },
  sleep: { title: 'Sen', stages: { deep: 'Głęboki', rem: 'REM' } },
  metrics: { weight: 'Waga', restingHr: 'Tętno spoczynkowe' },
  chart: {
    tapHint: 'Dotknij punktu, aby zobaczyć wartość',
    windowDays_one: '{{count}} dzień',
    windowDays_few: '{{count}} dni',
    windowDays_many: '{{count}} dni',
    windowDays_other: '{{count}} dnia',
  },
  workouts: { imported: 'Zaimportowano z Health Connect' },
  storeStatus: {
    available: 'Health Connect jest gotowe',
    not_installed: 'Health Connect nie jest zainstalowane. Znajdziesz je w sklepie Google Play.',
    update_required: 'Health Connect wymaga aktualizacji ze sklepu Google Play.',
    error: 'Health Connect nie odpowiada na tym urządzeniu.',
  },
};
