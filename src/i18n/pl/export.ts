export const exportTexts = {
  networkFailed:
    'Brak połączenia z serwerem. Sprawdź połączenie i spróbuj ponownie – nic nie zostało utracone.',
  failed: 'Eksport się nie powiódł',
  rateLimited: 'Zbyt wiele żądań. Odczekaj chwilę i spróbuj ponownie.',
  notAuthenticated: 'Zaloguj się, aby pobrać dokument',
  noSessions: 'Nie znaleziono strzelań',
  noAthletes: 'Brak zawodników w tym wydarzeniu',
  downloadFailed: 'Pobieranie się nie powiodło',
  emptyFile: 'Pobrany plik jest pusty',
  noDownloadUrl: 'Serwer nie przesłał linku do pobrania',
  linkExpired: 'Link do pliku PDF wygasł. Spróbuj ponownie.',
  unknownError: 'Nieznany błąd',
};
