/** Only the browser client has these. */
export const browser = {
  refresh: 'Odśwież',
  restingTitle: 'Kestrova jest otwarta w innym oknie',
  restingMessage: 'Działa zawsze tylko jedno okno, żeby nic nie zginęło.',
  continueHere: 'Kontynuuj tutaj',
  screenNotLoaded: 'Nie udało się wczytać tego ekranu',
  languageNotLoaded: 'Nie udało się wczytać tego języka',
  checkConnection: 'Sprawdź połączenie i spróbuj ponownie.',
};
