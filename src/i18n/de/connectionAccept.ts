export const connectionAccept = {
  title: 'Einladung zur Verbindung',
  invalidToken: 'Dieser Link ist ungültig oder abgelaufen.',
  invitationNotFound: 'Diese Einladung gibt es nicht.',
  offlineError: 'Zum Annehmen brauchen Sie eine Internetverbindung.',
  acceptFailed: 'Das Annehmen ist fehlgeschlagen. Bitte noch einmal versuchen.',
  success: 'Verbunden',
  successMessage:
    'Sie sind jetzt mit {{name}} verbunden und sehen Ihre Trainingsdaten und Statistiken.',
  takesHome:
    'Unter „Start“ steht dann das Profil, das {{coachName}} führt. Ihr eigenes, „{{name}}“, bleibt mit allen Einträgen bei den Athleten. Zurück auf „Start“ kommt es, wenn Sie in den Einstellungen unter „Meine Verbindungen“ auf „Trennen“ tippen.',
  earlierProfile:
    'Ihre bisherigen Einträge bleiben in Ihrem eigenen Profil „{{name}}“. Sie finden es bei den Athleten.',
  invitationMessage: '{{coachName}} lädt Sie ein, sich mit einem Athletenprofil zu verbinden.',
  loginRequired: 'Melden Sie sich an, um die Einladung anzunehmen.',
  accept: 'Verbindung annehmen',
  loginAndAccept: 'Anmelden und annehmen',
  decline: 'Ablehnen',
  accepting: 'Wird angenommen…',
  goToLogin: 'Zur Anmeldung',
  viewConnections: 'Meine Verbindungen ansehen',
};
