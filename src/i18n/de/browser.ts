/** Only the browser client has these. */
export const browser = {
  nothingKeptTitle: 'Nichts wird gespeichert',
  nothingKeptMessage:
    'Dieser Browser gibt Kestrova keinen Speicherplatz. Sie können die App nutzen, aber was noch nicht auf dem Server ist, geht beim Schließen der Seite verloren.',
  refresh: 'Aktualisieren',
  restingTitle: 'Kestrova ist in einem anderen Fenster offen',
  restingMessage: 'Es arbeitet immer nur ein Fenster, damit nichts verloren geht.',
  continueHere: 'Hier weitermachen',
  screenNotLoaded: 'Diese Ansicht konnte nicht geladen werden',
  languageNotLoaded: 'Diese Sprache konnte nicht geladen werden',
  checkConnection: 'Prüfen Sie die Verbindung und versuchen Sie es erneut.',
};
