export const appMigration = {
  title: 'Zainstaluj z Google Play',
  explanation:
    'Kestrova aktualizuje się teraz przez Google Play. Ta kopia pochodzi z innego źródła i nie można jej już zaktualizować.',
  uninstallFirst:
    'Najpierw odinstaluj aplikację Kestrova, a potem zainstaluj ją z Google Play. Wszystko, co zsynchronizowano, jest na Twoim koncie i wróci po zalogowaniu.',
  openPlayStore: 'Otwórz Google Play',
  pendingWarning_one:
    '{{count}} zmiana nie dotarła jeszcze na serwer. Wyślij ją przed odinstalowaniem aplikacji, inaczej przepadnie.',
  pendingWarning_few:
    '{{count}} zmiany nie dotarły jeszcze na serwer. Wyślij je przed odinstalowaniem aplikacji, inaczej przepadną.',
  pendingWarning_many:
    '{{count}} zmian nie dotarło jeszcze na serwer. Wyślij je przed odinstalowaniem aplikacji, inaczej przepadną.',
  pendingWarning_other:
    '{{count}} zmiany nie dotarło jeszcze na serwer. Wyślij je przed odinstalowaniem aplikacji, inaczej przepadną.',
  syncNow: 'Synchronizuj teraz',
  syncFailed: 'Synchronizacja się nie powiodła. Nic nie przepadło, spróbuj ponownie.',
  offline: 'Jesteś offline. Zmiany można wysłać po połączeniu z internetem.',
};
