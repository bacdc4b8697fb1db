export const errors = {
  title: 'Coś poszło nie tak',
  message:
    'W aplikacji wystąpił nieoczekiwany błąd i nie udało się dokończyć tej czynności. Spróbuj ponownie, a jeśli problem się powtórzy, uruchom aplikację od nowa.',
  screen: 'Ekran',
  screenError: 'Ten ekran przestał działać',
  screenErrorMessage:
    'Na tym ekranie wystąpił błąd. Spróbuj ponownie albo wróć, aby dalej korzystać z aplikacji.',
  details: 'Szczegóły',
  tryAgain: 'Spróbuj ponownie',
};
