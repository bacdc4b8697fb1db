export const appMigration = {
  title: 'Über Google Play installieren',
  explanation:
    'Kestrova bekommt Updates jetzt über Google Play. Diese Installation stammt aus einer anderen Quelle und lässt sich nicht mehr aktualisieren.',
  uninstallFirst:
    'Deinstallieren Sie Kestrova und installieren Sie die App dann über Google Play neu. Alles, was synchronisiert ist, liegt in Ihrem Konto und ist nach dem Anmelden wieder da.',
  openPlayStore: 'Google Play öffnen',
  pendingWarning_one:
    '1 Änderung ist noch nicht auf dem Server. Synchronisieren Sie vor dem Deinstallieren, sonst geht sie verloren.',
  pendingWarning_other:
    '{{count}} Änderungen sind noch nicht auf dem Server. Synchronisieren Sie vor dem Deinstallieren, sonst gehen sie verloren.',
  syncNow: 'Jetzt synchronisieren',
  syncFailed:
    'Synchronisierung fehlgeschlagen. Es ist nichts verloren, versuchen Sie es noch einmal.',
  offline: 'Sie sind offline. Sobald Sie online sind, können Sie die Änderungen übertragen.',
};
