export const appMigration = {
  title: 'Installer depuis Google Play',
  explanation:
    'Kestrova se met désormais à jour via Google Play. Cette copie a été installée autrement et ne peut plus être mise à jour.',
  uninstallFirst:
    'Désinstallez d’abord Kestrova, puis réinstallez l’application depuis Google Play. Tout ce qui est synchronisé reste sur votre compte et réapparaît dès que vous vous reconnectez.',
  openPlayStore: 'Ouvrir Google Play',
  pendingWarning_one:
    '{{count}} modification n’est pas encore sur le serveur. Envoyez-la avant de désinstaller, sinon elle sera perdue.',
  pendingWarning_many:
    '{{count}} de modifications ne sont pas encore sur le serveur. Envoyez-les avant de désinstaller, sinon elles seront perdues.',
  pendingWarning_other:
    '{{count}} modifications ne sont pas encore sur le serveur. Envoyez-les avant de désinstaller, sinon elles seront perdues.',
  syncNow: 'Synchroniser',
  syncFailed: 'Échec de la synchronisation. Rien n’est perdu, réessayez.',
  offline: 'Vous êtes hors ligne. Reconnectez-vous à Internet pour envoyer vos modifications.',
};
