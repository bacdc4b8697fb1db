export const liveMap = {
  sectionTitle: 'Mapa na żywo',
  notJoined: 'Brak połączenia z mapą na żywo',
  scanToJoin: 'Zeskanuj kod wydarzenia',
  joinedAs: '{{event}} – na mapie jako {{name}}',
  joinedAsNoEvent: 'Mapa na żywo – widać Cię jako {{name}}',
  start: 'Udostępniaj moją pozycję',
  stop: 'Zakończ udostępnianie',
  liveTitle: 'Twoja pozycja jest udostępniana na żywo',
  armedTitle: 'Udostępnianie jest gotowe',
  armedHint:
    'Dopóki ten ekran jest w tle, nic nie jest wysyłane. Po powrocie udostępnianie ruszy dalej.',
  liveHint:
    'Po uruchomieniu Twoja pozycja trafia co {{seconds}} s na ekran w miejscu wydarzenia. Dystans i czas dojdą, gdy ruszy pomiar.',
  keepsJoin:
    'To tylko wstrzymuje wysyłanie. Zostajesz na mapie i możesz wznowić bez ponownego skanowania.',
  foregroundOnly:
    'Udostępnianie działa tylko przy otwartym ekranie. Po zmianie karty lub wyjściu z aplikacji wstrzymuje się, a po powrocie rusza dalej.',
  leave: 'Opuść mapę na żywo',
  leaveHint:
    'Znikniesz na dobre z ekranu w miejscu wydarzenia. Aby wrócić, trzeba ponownie zeskanować kod u trenera.',
  endedTitle: 'Mapa na żywo zakończona',
  awayTitle: 'Nie ma Cię już na mapie na żywo',
  awayMessage:
    'Aplikacja była zbyt długo w tle. Aby wrócić na mapę, zeskanuj kod wydarzenia jeszcze raz.',
  buffering: 'Brak sygnału – pozycje czekające na wysłanie: {{points}}',
  errorNetwork: 'Chwilowo brak połączenia. Pozycje czekają i zostaną wysłane, gdy wróci.',
  errorRateLimited: 'Zbyt częste wysyłanie – za chwilę ruszy dalej.',
  errorUnauthorized:
    'Serwer nie przyjął logowania. Za chwilę kolejna próba, nie trzeba się ponownie logować.',
  errorEnded: 'Mapa na żywo się zakończyła. Aby wrócić, zeskanuj nowy kod.',
  joinedTitle: 'Jesteś na mapie na żywo',
  joinedMessage:
    '{{event}} – na mapie jako {{name}}. Gdy ruszysz, otwórz „Na żywo” i włącz udostępnianie.',
  joinedMessageNoEvent:
    'Na mapie widać Cię jako {{name}}. Gdy ruszysz, otwórz „Na żywo” i włącz udostępnianie.',
  openTool: 'Otwórz „Na żywo”',
  joinFailed: 'Ten kod nie zadziałał',
  joinFailedUnknown: 'Kod jest już nieważny. Poproś trenera o nowy.',
  joinFailedNetwork: 'Serwer jest nieosiągalny. Sprawdź połączenie i zeskanuj kod ponownie.',
  joinBusyTitle: 'Jesteś już na mapie na żywo',
  joinBusyMessage:
    'Nadal udostępniasz pozycję na mapie wydarzenia {{event}}. Zanim dołączysz do innej, opuść ją na ekranie „Na żywo”.',
  joinBusyMessageNoEvent:
    'Nadal udostępniasz pozycję na innej mapie na żywo. Zanim dołączysz do tej, opuść tamtą na ekranie „Na żywo”.',
};
