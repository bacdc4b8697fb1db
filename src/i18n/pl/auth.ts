export const auth = {
  login: 'Zaloguj się',
  logout: 'Wyloguj się',
  email: 'E-mail',
  password: 'Hasło',
  tagline: 'Treningi i strzelanie pod kontrolą',
  logoutWithPendingTitle: 'Niewysłane zmiany przepadną',
  logoutAnyway: 'Wyloguj się i odrzuć zmiany',
  sessionExpired: 'Sesja wygasła. Zaloguj się ponownie.',
  sessionExpiredTitle: 'Sesja wygasła',
  sessionExpiredUnsaved_one:
    'Sesja wygasła. {{count}} niewysłana zmiana zostanie zsynchronizowana po ponownym zalogowaniu.\n\nZaloguj się, aby kontynuować.',
  sessionExpiredUnsaved_few:
    'Sesja wygasła. {{count}} niewysłane zmiany zostaną zsynchronizowane po ponownym zalogowaniu.\n\nZaloguj się, aby kontynuować.',
  sessionExpiredUnsaved_many:
    'Sesja wygasła. {{count}} niewysłanych zmian zostanie zsynchronizowanych po ponownym zalogowaniu.\n\nZaloguj się, aby kontynuować.',
  sessionExpiredUnsaved_other:
    'Sesja wygasła. {{count}} niewysłanej zmiany zostanie zsynchronizowane po ponownym zalogowaniu.\n\nZaloguj się, aby kontynuować.',
};
