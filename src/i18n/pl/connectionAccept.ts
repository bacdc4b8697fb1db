export const connectionAccept = {
  title: 'Zaproszenie do połączenia',
  invalidToken: 'Ten link jest nieprawidłowy lub wygasł.',
  invitationNotFound: 'Nie ma takiego zaproszenia.',
  offlineError: 'Do przyjęcia zaproszenia potrzebny jest internet.',
  acceptFailed: 'Nie udało się przyjąć zaproszenia. Spróbuj ponownie.',
  success: 'Połączono',
  successMessage: 'Połączono: {{name}}. Możesz teraz zobaczyć swoje treningi i statystyki.',
  takesHome:
    'Na karcie „Główna” będzie wtedy profil, który prowadzi {{coachName}}. Własny profil „{{name}}” pozostanie wśród zawodników ze wszystkimi wpisami. Na kartę „Główna” wróci po naciśnięciu „Rozłącz” w Ustawieniach, w „Moje połączenia”.',
  earlierProfile:
    'Wcześniejsze wpisy pozostają we własnym profilu „{{name}}”. Znajdziesz go wśród zawodników.',
  invitationMessage: '{{coachName}} zaprasza do połączenia z profilem zawodnika.',
  loginRequired: 'Zaloguj się, aby przyjąć zaproszenie.',
  accept: 'Przyjmij połączenie',
  loginAndAccept: 'Zaloguj się i przyjmij',
  decline: 'Odrzuć',
  accepting: 'Przyjmowanie…',
  goToLogin: 'Przejdź do logowania',
  viewConnections: 'Pokaż moje połączenia',
};
