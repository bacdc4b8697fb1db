export const auth = {
  login: 'Anmelden',
  logout: 'Abmelden',
  email: 'E-Mail',
  password: 'Passwort',
  tagline: 'Training und Schießen im Blick',
  logoutWithPendingTitle: 'Nicht übertragene Änderungen gehen verloren',
  logoutAnyway: 'Abmelden und verwerfen',
  sessionExpired: 'Deine Sitzung ist abgelaufen. Bitte melde dich wieder an.',
  sessionExpiredTitle: 'Sitzung abgelaufen',
  sessionExpiredUnsaved_one:
    'Deine Sitzung ist abgelaufen. 1 Änderung ist noch nicht übertragen, sie wird synchronisiert, sobald du wieder angemeldet bist.\n\nMelde dich an, um weiterzumachen.',
  sessionExpiredUnsaved_other:
    'Deine Sitzung ist abgelaufen. {{count}} Änderungen sind noch nicht übertragen, sie werden synchronisiert, sobald du wieder angemeldet bist.\n\nMelde dich an, um weiterzumachen.',
};
