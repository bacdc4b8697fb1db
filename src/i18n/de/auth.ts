export const auth = {
  fieldRequired: 'Dieses Feld ist erforderlich',
  emailRequired: 'Geben Sie Ihre E-Mail-Adresse ein',
  login: 'Anmelden',
  logout: 'Abmelden',
  register: 'Registrieren',
  email: 'E-Mail',
  emailAddress: 'E-Mail-Adresse',
  password: 'Passwort',
  confirmPassword: 'Passwort wiederholen',
  name: 'Name',
  forgotPassword: 'Passwort vergessen?',
  resetPassword: 'Passwort zurücksetzen',
  resetPasswordDescription:
    'Geben Sie Ihre E-Mail-Adresse ein. Wir schicken Ihnen einen Link, mit dem Sie ein neues Passwort festlegen.',
  sendResetLink: 'Link senden',
  sending: 'Wird gesendet…',
  checkEmail: 'Schauen Sie in Ihr Postfach',
  resetLinkSent: 'Wir haben Ihnen einen Link geschickt, mit dem Sie ein neues Passwort festlegen.',
  backToLogin: 'Zurück zur Anmeldung',
  passwordRequirements:
    'Mindestens 8 Zeichen, darunter Groß- und Kleinbuchstaben, eine Ziffer und ein Sonderzeichen.',
  passwordMismatch: 'Die Passwörter stimmen nicht überein',
  accountDeletedTitle: 'Konto gelöscht',
  accountDeleted: 'Ihr Konto wurde gelöscht, und mit ihm die Daten auf diesem Gerät.',
  sessionExpired: 'Ihre Sitzung ist abgelaufen. Bitte melden Sie sich wieder an.',
  sessionExpiredTitle: 'Sitzung abgelaufen',
  sessionExpiredUnsaved_one:
    'Ihre Sitzung ist abgelaufen. 1 Änderung ist noch nicht übertragen und wird synchronisiert, sobald Sie wieder angemeldet sind.\n\nMelden Sie sich an, um weiterzumachen.',
  sessionExpiredUnsaved_other:
    'Ihre Sitzung ist abgelaufen. {{count}} Änderungen sind noch nicht übertragen und werden synchronisiert, sobald Sie wieder angemeldet sind.\n\nMelden Sie sich an, um weiterzumachen.',
  tagline: 'Training und Schießen im Blick',
  emailPasswordRequired: 'Geben Sie E-Mail und Passwort ein',
  fillAllFields: 'Füllen Sie alle Felder aus',
  demoMode: 'Demo',
  demoModeMessage: 'Sie sehen Beispieldaten. Ihre Änderungen werden nicht an den Server gesendet.',
  passwordTooShort: 'Das Passwort braucht mindestens 8 Zeichen',
  passwordWeak: 'Das Passwort braucht Groß- und Kleinbuchstaben, eine Ziffer und ein Sonderzeichen',
  invalidEmail: 'Geben Sie eine gültige E-Mail-Adresse ein',
  logoutConfirm: 'Möchten Sie sich wirklich abmelden?',
  logoutWithPendingTitle: 'Nicht übertragene Änderungen gehen verloren',
  logoutQueueUnknownMessage:
    'Ob noch Änderungen zu übertragen sind, ließ sich nicht prüfen. Beim Abmelden würden sie verloren gehen. Synchronisieren Sie vorher, wenn es geht.',
  logoutWithPendingMessage_one:
    'Beim Abmelden werden die Daten auf diesem Gerät gelöscht. 1 Änderung ist noch nicht auf dem Server:',
  logoutWithPendingMessage_other:
    'Beim Abmelden werden die Daten auf diesem Gerät gelöscht. {{count}} Änderungen sind noch nicht auf dem Server:',
  logoutWithDrafts: 'Angefangene Tagebucheinträge gehen verloren.',
  logoutSyncFirst: 'Synchronisieren und abmelden',
  logoutAnyway: 'Abmelden und verwerfen',
  loginOverPendingMessage_one:
    'Auf diesem Gerät war jemand anderes angemeldet, und 1 Änderung dieser Person ist noch nicht auf dem Server. Wenn Sie sich anmelden, wird sie gelöscht.',
  loginOverPendingMessage_other:
    'Auf diesem Gerät war jemand anderes angemeldet, und {{count}} Änderungen dieser Person sind noch nicht auf dem Server. Wenn Sie sich anmelden, werden sie gelöscht.',
  loginOverLostTitle: 'Einträge gehen verloren',
  loginOverLostMessage:
    'Auf diesem Gerät war jemand anderes angemeldet. Der Server hat Einträge dieser Person verloren, die hier noch vorhanden sind. Wenn Sie sich anmelden, werden sie gelöscht.',
  loginGivenUp: 'Sie sind nicht angemeldet, und es wurde nichts gelöscht.',
  loginAnyway: 'Anmelden und verwerfen',
  logoutSyncIncomplete:
    'Sie sind noch angemeldet und es wurde nichts gelöscht. Nicht synchronisierte Änderungen: {{count}}.',
  logoutSyncIncomplete_one:
    'Sie sind noch angemeldet und es wurde nichts gelöscht. 1 Änderung konnte nicht synchronisiert werden.',
  logoutSyncIncomplete_other:
    'Sie sind noch angemeldet und es wurde nichts gelöscht. {{count}} Änderungen konnten nicht synchronisiert werden.',
  registrationSuccess: 'Ihr Konto ist angelegt und Sie sind angemeldet.',
  alreadyHaveAccount: 'Sie haben schon ein Konto? Anmelden',
  preferredLanguage: 'Sprache',
  verifyEmail: 'E-Mail-Adresse bestätigen',
  verifyEmailDescription:
    'Wir haben einen Link an {{email}} geschickt. Öffnen Sie ihn, um Ihre E-Mail-Adresse zu bestätigen.',
  verificationMissing:
    'Die E-Mail konnte nicht gesendet werden, oder ihr Link ist abgelaufen. Bitte fordern Sie eine neue an.',
  verificationEmailSent: 'Die E-Mail ist unterwegs. Schauen Sie in Ihr Postfach.',
  openMailApp: 'E-Mail-App öffnen',
  resendVerificationEmail: 'E-Mail noch einmal senden',
  alreadyVerified: 'Ich habe schon bestätigt',
  birthDate: 'Geburtsdatum',
  birthDateRequired: 'Das Geburtsdatum fehlt',
  birthDateExplanation:
    'Mit dem Geburtsdatum prüfen wir Ihr Alter. Wer unter 16 ist, braucht nach EU-Recht (DSGVO) die Einwilligung der Eltern.',
  parentalConsentRequired: 'Einwilligung der Eltern nötig',
  parentalConsentExplanation:
    'Unter 16 müssen die Eltern oder Sorgeberechtigten zustimmen. Wir schicken ihnen eine E-Mail, mit der sie die Registrierung bestätigen.',
  parentEmail: 'E-Mail eines Elternteils oder Sorgeberechtigten',
  parentEmailRequired: 'Wenn Sie unter 16 sind, brauchen wir die E-Mail-Adresse der Eltern',
  parentEmailDifferent: 'Die E-Mail der Eltern muss eine andere sein als Ihre',
  parentalConsentCheckbox:
    'Meine Eltern oder Sorgeberechtigten sind einverstanden, dass ich diese App nutze',
  parentalConsentMissing: 'Unter 16 ist die Einwilligung der Eltern nötig',
  selectBirthDate: 'Geburtsdatum wählen',
  useOtherAccount: 'Anderes Konto verwenden',
  checkSpamFolder: 'Keine E-Mail da? Schauen Sie im Spam-Ordner nach.',
  emailSentFrom: 'Absender: {{email}}',
  linkExpiresIn: 'Der Link gilt 24 Stunden.',
  newPassword: 'Neues Passwort',
  confirmNewPassword: 'Neues Passwort wiederholen',
  setNewPassword: 'Neues Passwort festlegen',
  settingPassword: 'Passwort wird gespeichert…',
  passwordResetSuccess: 'Passwort geändert',
  passwordResetSuccessMessage: 'Sie können sich jetzt mit dem neuen Passwort anmelden.',
  goToLogin: 'Zur Anmeldung',
  invalidResetLink: 'Dieser Link ist ungültig oder abgelaufen.',
  requestNewLink: 'Neuen Link anfordern',
  parentalConsentPending: 'Ihr Konto wartet auf Freigabe',
  parentalConsentPendingMessage:
    'Die Einwilligung Ihrer Eltern oder Sorgeberechtigten fehlt noch. Wir haben ihnen eine E-Mail geschickt, mit der sie die Registrierung bestätigen.',
  parentMailMissing:
    'Die E-Mail an Ihre Eltern konnte nicht gesendet werden, oder ihr Link ist abgelaufen. Bitte senden Sie sie noch einmal.',
  parentalConsentPendingInfo: 'Sobald das erledigt ist, können Sie sich anmelden und loslegen.',
  resendParentalConsentEmail: 'Eltern noch einmal anschreiben',
  parentalConsentEmailResent:
    'Die E-Mail an Ihre Eltern oder Sorgeberechtigten ist noch einmal unterwegs.',
  parentalConsentRejected: 'Registrierung abgelehnt',
  parentalConsentRejectedMessage:
    'Ihre Eltern oder Sorgeberechtigten haben der Registrierung nicht zugestimmt.',
  twoFactorTitle: 'Zwei-Faktor-Anmeldung',
  twoFactorSubtitle:
    'Geben Sie den sechsstelligen Code aus Ihrer Authenticator-App ein, um die Anmeldung abzuschließen.',
  twoFactorCode: 'Bestätigungscode',
  twoFactorCodePlaceholder: '123456',
  twoFactorCodeRequired: 'Geben Sie den Code aus Ihrer Authenticator-App ein.',
  twoFactorRecoveryHint:
    'Telefon nicht zur Hand? Geben Sie einen Ihrer Backup-Codes ein. Jeder gilt nur einmal.',
  twoFactorVerify: 'Prüfen und anmelden',
  twoFactorBackToLogin: 'Zurück zur Anmeldung',
  twoFactorInvalidCode: 'Der Code ist ungültig. Versuchen Sie es noch einmal.',
  twoFactorExpired: 'Die Zeit für den Code ist abgelaufen. Bitte melden Sie sich noch einmal an.',
  twoFactorTooManyAttempts:
    'Zu viele Versuche. Warten Sie ein paar Minuten und versuchen Sie es noch einmal.',
};
