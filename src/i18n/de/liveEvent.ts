export const liveEvent = {
  connected: 'Verbunden: {{name}} ({{size}})',
  notConnected: 'Kein Panel verbunden',
  openPanelSettings: 'Panel verbinden',
  mode: {
    track: 'Strecke',
    clock: 'Uhr',
    text: 'Nachricht',
  },
  text: {
    label: 'Nachricht',
    placeholder: 'z. B. HOPP ANNA',
    empty: 'Schreiben Sie eine Nachricht, dann sehen Sie, wie sie auf dem Panel aussieht.',
    overflow_one: 'Auf dieses Panel passt nur die erste Zeile, der Rest wird nicht gezeigt.',
    overflow_other:
      'Auf dieses Panel passen nur die ersten {{count}} Zeilen, der Rest wird nicht gezeigt.',
    dropped:
      'Einige Zeichen kann das Panel nicht zeigen, sie fehlen. Es zeigt Großbuchstaben, Ziffern und einfache Satzzeichen; aus Ä wird A, aus É wird E.',
    show: 'Auf dem Panel zeigen',
    clear: 'Panel leeren',
    hint: 'Die Nachricht bleibt auf dem Panel, bis Sie sie löschen oder ein anderer Modus übernimmt.',
    status: {
      shown: 'Auf dem Panel',
      cleared: 'Panel geleert',
      busy: 'Das Panel zeigt gerade ein Schießen.',
      failed: 'Das Panel hat die Nachricht nicht angenommen. Versuchen Sie es noch einmal.',
    },
  },
  reading: {
    distance: 'Distanz',
    pace: 'Pace',
    time: 'Zeit',
  },
  showOnPanel: 'Auf dem Panel zeigen',
  nothingSelected: 'Wählen Sie mindestens einen Wert für das Panel.',
  unit: {
    m: 'm',
    km: 'km',
  },
  distanceReady: 'Bereit zur Fahrt',
  paceUnit: 'min/km',
  paceHint:
    'Die Pace ist der Schnitt über den letzten Kilometer, vor dem ersten vollen Kilometer über die letzten 200 m.',
  initialDistance: 'Beginnen bei',
  initialDistanceHint:
    'Sind Sie schon vor dem Einschalten des Panels gefahren? Tragen Sie die Distanz hier ein, das Panel zählt von dort weiter.',
  distanceHint:
    'Gezählt wird ab dort, wo Sie auf Start drücken. Lassen Sie das Telefon mit eingeschaltetem Display am Rad: Wird es gesperrt, endet die Messung.',
  gpsDeniedHint:
    'Der Standortzugriff ist aus. Erlauben Sie ihn für Kestrova in den Telefoneinstellungen.',
  gps: {
    acquiring: 'GPS wird gesucht…',
    tracking: 'Messung läuft',
    denied: 'Kein Zugriff auf den Standort',
    unavailable: 'Kein GPS-Signal',
  },
  slowPanelHint:
    'Dieses Panel zeichnet jedes Bild ganz neu und hinkt dem Telefon ein, zwei Sekunden nach. Distanz und Pace hält es mit, ein Countdown läuft in Sprüngen.',
  resendClock: 'Uhr noch einmal zeigen',
  clockFace: 'Zifferblatt {{style}}: Tippen zeigt das nächste',
  clockFaceHint:
    'Bleibt das Panel leer, fehlt ihm vielleicht dieses Zifferblatt. Probieren Sie die anderen und senden Sie noch einmal.',
  clockHint: 'Das Panel zeigt die Uhrzeit und führt sie selbst weiter, mehr ist nicht zu tun.',
  countdownLength: 'Countdown',
  noCountdown: 'Ohne',
  phaseReady: 'Bereit',
  phaseCountDown: 'Bis zum Start',
  phaseCountUp: 'Seit dem Start',
  start: 'Start',
  stop: 'Stopp',
  lastRun: 'Zuletzt: {{time}}',
  leaveTitle: 'Messung beenden?',
  leaveMessage: 'Wenn Sie diese Seite verlassen, enden Zeit und Distanz.',
};
