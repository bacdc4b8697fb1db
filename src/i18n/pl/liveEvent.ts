export const liveEvent = {
  connected: 'Połączono: {{name}} ({{size}})',
  notConnected: 'Panel nie jest połączony',
  openPanelSettings: 'Połącz panel',
  mode: {
    track: 'Trasa',
    clock: 'Zegar',
    text: 'Wiadomość',
  },
  text: {
    label: 'Wiadomość',
    placeholder: 'np. DAWAJ ANIA',
    empty: 'Wpisz wiadomość, a zobaczysz, jak będzie wyglądać na panelu.',
    overflow_one: 'Na panelu mieści się tylko pierwszy wiersz, reszta się nie pokaże.',
    overflow_few: 'Na panelu mieszczą się tylko pierwsze {{count}} wiersze, reszta się nie pokaże.',
    overflow_many:
      'Na panelu mieści się tylko pierwszych {{count}} wierszy, reszta się nie pokaże.',
    overflow_other:
      'Na panelu mieści się tylko pierwszych {{count}} wiersza, reszta się nie pokaże.',
    dropped:
      'Niektórych znaków panel nie pokaże i zostały pominięte. Pokazuje wielkie litery, cyfry i proste znaki; polskie litery zapisuje bez kresek i ogonków.',
    show: 'Pokaż na panelu',
    clear: 'Wyczyść panel',
    hint: 'Wiadomość zostaje na panelu, dopóki jej nie wyczyścisz albo nie przejmie go inny tryb.',
    status: {
      shown: 'Jest na panelu',
      cleared: 'Panel wyczyszczony',
      busy: 'Panel pokazuje teraz strzelanie.',
      failed: 'Panel nie przyjął wiadomości. Spróbuj ponownie.',
    },
  },
  reading: {
    distance: 'Dystans',
    pace: 'Tempo',
    time: 'Czas',
  },
  showOnPanel: 'Co pokazać na panelu',
  nothingSelected: 'Wybierz co najmniej jedną wartość dla panelu.',
  unit: {
    m: 'm',
    km: 'km',
  },
  distanceReady: 'Można ruszać',
  paceUnit: 'min/km',
  paceHint:
    'Tempo to średnia z ostatniego kilometra. Zanim go przejedziesz, liczy się ostatnie 200 m.',
  initialDistance: 'Zacznij od',
  initialDistanceHint:
    'Część dystansu już przejechana przed włączeniem panelu? Wpisz ją tutaj, a panel będzie liczył dalej od tego miejsca.',
  distanceHint:
    'Dystans liczy się od miejsca, w którym naciśniesz start. Trzymaj telefon na rowerze z włączonym ekranem: po zablokowaniu pomiar ustaje.',
  gpsDeniedHint:
    'Dostęp do lokalizacji jest wyłączony. Włącz go dla aplikacji Kestrova w ustawieniach telefonu.',
  gps: {
    acquiring: 'Wyszukiwanie GPS…',
    tracking: 'Pomiar trwa',
    denied: 'Brak dostępu do lokalizacji',
    unavailable: 'Brak sygnału GPS',
  },
  slowPanelHint:
    'Ten panel za każdym razem rysuje cały obraz, dlatego jest sekundę lub dwie za telefonem. Dystans i tempo nadążają, odliczanie idzie skokami.',
  resendClock: 'Pokaż zegar ponownie',
  clockFace: 'Tarcza zegara {{style}}: dotknij, by wypróbować następną',
  clockFaceHint:
    'Jeśli panel pozostaje pusty, może nie mieć tej tarczy. Wypróbuj kolejne i wyślij ponownie.',
  clockHint: 'Panel pokazuje godzinę i sam jej pilnuje, nic więcej nie trzeba robić.',
  countdownLength: 'Odliczaj od',
  noCountdown: 'Bez',
  phaseReady: 'Gotowe',
  phaseCountDown: 'Do startu',
  phaseCountUp: 'Od startu',
  start: 'Start',
  stop: 'Stop',
  lastRun: 'Ostatnio: {{time}}',
  leaveTitle: 'Zakończyć pomiar?',
  leaveMessage: 'Po opuszczeniu tej strony pomiar czasu i dystansu się kończy.',
};
