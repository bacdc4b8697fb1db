export const appMigration = {
  title: 'Nainstalujte si verzi z Google Play',
  explanation:
    'Kestrova se teď aktualizuje přes Google Play. Tato kopie je nainstalovaná odjinud a další aktualizace už nedostane.',
  uninstallFirst:
    'Nejdřív aplikaci Kestrova odinstalujte a pak ji nainstalujte z Google Play. Synchronizovaná data zůstanou na vašem účtu a po přihlášení se znovu načtou.',
  openPlayStore: 'Otevřít Google Play',
  pendingWarning_one:
    '1 změna ještě není na serveru. Odešlete ji, než aplikaci odinstalujete, jinak o ni přijdete.',
  pendingWarning_few:
    '{{count}} změny ještě nejsou na serveru. Odešlete je, než aplikaci odinstalujete, jinak o ně přijdete.',
  pendingWarning_other:
    '{{count}} změn ještě není na serveru. Odešlete je, než aplikaci odinstalujete, jinak o ně přijdete.',
  syncNow: 'Synchronizovat',
  syncFailed: 'Synchronizace se nezdařila. Nic se neztratilo, zkuste to znovu.',
  offline: 'Jste offline. Změny můžete odeslat, až budete online.',
};
