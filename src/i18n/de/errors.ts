export const errors = {
  title: 'Da ist etwas schiefgelaufen',
  message:
    'In der App ist ein unerwarteter Fehler aufgetreten. Versuchen Sie es noch einmal. Wenn es wieder passiert, starten Sie die App neu.',
  screen: 'Seite',
  screenError: 'Diese Seite funktioniert gerade nicht',
  screenErrorMessage:
    'Hier ist ein Fehler aufgetreten. Versuchen Sie es noch einmal oder gehen Sie zurück, um weiterzumachen.',
  details: 'Details',
  tryAgain: 'Erneut versuchen',
};
