export const exportTexts = {
  networkFailed:
    'Der Server ist nicht erreichbar. Prüfen Sie Ihre Verbindung und versuchen Sie es noch einmal – es ging nichts verloren.',
  failed: 'Export fehlgeschlagen',
  rateLimited: 'Zu viele Anfragen. Warten Sie einen Moment und versuchen Sie es noch einmal.',
  notAuthenticated: 'Sie sind nicht angemeldet',
  noSessions: 'Keine Schießeinheiten gefunden',
  noAthletes: 'Bei diesem Termin sind keine Athleten eingetragen',
  downloadFailed: 'Download fehlgeschlagen',
  emptyFile: 'Die heruntergeladene Datei ist leer',
  noDownloadUrl: 'Der Server hat keinen Download-Link geschickt',
  linkExpired: 'Der Link zum PDF ist abgelaufen. Versuchen Sie es noch einmal.',
  unknownError: 'Unbekannter Fehler',
};
