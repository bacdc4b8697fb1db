export const auth = {
  login: 'Anmelden',
  logout: 'Abmelden',
  email: 'E-Mail',
  password: 'Passwort',
  tagline: 'Training und Schießen im Blick',
  logoutWithPendingTitle: 'Nicht übertragene Änderungen gehen verloren',
  logoutAnyway: 'Abmelden und verwerfen',
  sessionExpired: 'Ihre Sitzung ist abgelaufen. Bitte melden Sie sich wieder an.',
  sessionExpiredTitle: 'Sitzung abgelaufen',
  sessionExpiredUnsaved_one:
    'Ihre Sitzung ist abgelaufen. 1 Änderung ist noch nicht übertragen und wird synchronisiert, sobald Sie wieder angemeldet sind.\n\nMelden Sie sich an, um weiterzumachen.',
  sessionExpiredUnsaved_other:
    'Ihre Sitzung ist abgelaufen. {{count}} Änderungen sind noch nicht übertragen und werden synchronisiert, sobald Sie wieder angemeldet sind.\n\nMelden Sie sich an, um weiterzumachen.',
};
