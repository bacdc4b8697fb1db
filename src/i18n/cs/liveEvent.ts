export const liveEvent = {
  connected: 'Připojeno: {{name}} ({{size}})',
  notConnected: 'Panel není připojen',
  openPanelSettings: 'Připojit panel',
  mode: {
    track: 'Trať',
    clock: 'Hodiny',
    text: 'Zpráva',
  },
  text: {
    label: 'Zpráva',
    placeholder: 'např. HOP ANNO',
    empty: 'Napište zprávu a uvidíte, jak bude na panelu vypadat.',
    overflow_one: 'Na panel se vejde jen první řádek, zbytek se nezobrazí.',
    overflow_few: 'Na panel se vejdou jen první {{count}} řádky, zbytek se nezobrazí.',
    overflow_other: 'Na panel se vejde jen prvních {{count}} řádků, zbytek se nezobrazí.',
    dropped:
      'Některé znaky panel neumí a byly vynechány. Zobrazí velká písmena, číslice a jednoduchá znaménka; háčky a čárky odpadnou.',
    show: 'Zobrazit na panelu',
    clear: 'Vymazat panel',
    hint: 'Zpráva na panelu zůstane, dokud ji nevymažete nebo panel nepřevezme jiný režim.',
    status: {
      shown: 'Je na panelu',
      cleared: 'Panel vymazán',
      busy: 'Panel právě ukazuje střelbu.',
      failed: 'Panel zprávu nepřijal. Zkuste to znovu.',
    },
  },
  reading: {
    distance: 'Vzdálenost',
    pace: 'Tempo',
    time: 'Čas',
  },
  showOnPanel: 'Co ukázat na panelu',
  nothingSelected: 'Vyberte aspoň jeden údaj, který má panel ukázat.',
  unit: {
    m: 'm',
    km: 'km',
  },
  distanceReady: 'Můžete vyjet',
  paceUnit: 'min/km',
  paceHint: 'Tempo je průměr za poslední kilometr. Než ho ujedete, počítá se posledních 200 m.',
  initialDistance: 'Začít od',
  initialDistanceHint:
    'Máte něco za sebou už před zapnutím panelu? Zadejte to sem a panel počítá dál odtud.',
  distanceHint:
    'Vzdálenost se počítá od místa, kde stisknete start. Mějte telefon na kole se zapnutým displejem: po zamčení se měření zastaví.',
  gpsDeniedHint:
    'Přístup k poloze je vypnutý. Povolte ho pro aplikaci Kestrova v nastavení telefonu.',
  gps: {
    acquiring: 'Hledá se GPS…',
    tracking: 'Měří se',
    denied: 'Chybí přístup k poloze',
    unavailable: 'Žádný signál GPS',
  },
  slowPanelHint:
    'Tento panel překresluje vždy celý obraz, a proto je za telefonem o vteřinu či dvě. Vzdálenost a tempo stíhá, odpočet běží po skocích.',
  resendClock: 'Zobrazit hodiny znovu',
  clockFace: 'Ciferník {{style}}: klepnutím vyzkoušíte další',
  clockFaceHint:
    'Zůstane-li panel prázdný, možná tento ciferník nemá. Zkuste další a pošlete hodiny znovu.',
  clockHint: 'Panel ukazuje čas a drží ho sám, víc není třeba.',
  countdownLength: 'Odpočítávat od',
  noCountdown: 'Bez odpočtu',
  phaseReady: 'Připraveno',
  phaseCountDown: 'Do startu',
  phaseCountUp: 'Od startu',
  start: 'Start',
  stop: 'Stop',
  lastRun: 'Naposledy: {{time}}',
  leaveTitle: 'Ukončit měření?',
  leaveMessage: 'Když tuto stránku opustíte, měření času i vzdálenosti skončí.',
};
