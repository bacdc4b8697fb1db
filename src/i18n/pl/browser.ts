/** Only the browser client has these. */
export const browser = {
  nothingKeptTitle: 'Nic nie zostanie zapisane',
  nothingKeptMessage:
    'Ta przeglądarka nie udostępnia aplikacji Kestrova miejsca na dane. Można z niej korzystać, ale to, co nie dotrze na serwer, przepadnie po zamknięciu strony.',
  refresh: 'Odśwież',
  restingTitle: 'Kestrova jest otwarta w innym oknie',
  restingMessage: 'Działa zawsze tylko jedno okno, żeby nic nie zginęło.',
  continueHere: 'Kontynuuj tutaj',
  screenNotLoaded: 'Nie udało się wczytać tego ekranu',
  languageNotLoaded: 'Nie udało się wczytać tego języka',
  checkConnection: 'Sprawdź połączenie i spróbuj ponownie.',
};
