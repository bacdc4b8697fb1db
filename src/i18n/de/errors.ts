export const errors = {
  title: 'Da ist etwas schiefgelaufen',
  message:
    'In der App ist ein unerwarteter Fehler aufgetreten. Versuche es noch einmal. Wenn es wieder passiert, starte die App neu.',
  screenError: 'Diese Seite funktioniert gerade nicht',
  screenErrorMessage:
    'Hier ist ein Fehler aufgetreten. Versuche es noch einmal oder geh zurück, um weiterzumachen.',
  details: 'Details',
  tryAgain: 'Erneut versuchen',
};
