export const exportTexts = {
  networkFailed:
    'Der Server ist nicht erreichbar. Prüfe deine Verbindung und versuche es noch einmal – es ging nichts verloren.',
  failed: 'Export fehlgeschlagen',
  rateLimited: 'Zu viele Anfragen. Warte einen Moment und versuche es noch einmal.',
  notAuthenticated: 'Du bist nicht angemeldet',
  noSessions: 'Keine Schießeinheiten gefunden',
  noAthletes: 'Keine Athleten in diesem Termin',
  downloadFailed: 'Download fehlgeschlagen',
  emptyFile: 'Die heruntergeladene Datei ist leer',
  noDownloadUrl: 'Der Server hat keinen Download-Link geschickt',
  linkExpired: 'Der Link zum PDF ist abgelaufen. Versuche es noch einmal.',
  unknownError: 'Unbekannter Fehler',
};
