/** Only the browser client has these. */
export const browser = {
  refresh: 'Odśwież',
  restingTitle: 'Kestrova jest otwarta w innym oknie',
  restingMessage: 'Działa zawsze tylko jedno okno, żeby nic nie zginęło.',
  continueHere: 'Kontynuuj tutaj',
  screenNotLoaded: 'Nie udało się wczytać tego ekranu',
  checkConnection: 'Sprawdź połączenie i spróbuj ponownie.',
};
