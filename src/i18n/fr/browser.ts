/** Only the browser client has these. */
export const browser = {
  nothingKeptTitle: 'Rien ne sera conservé',
  nothingKeptMessage:
    'Ce navigateur n’accorde aucun stockage à Kestrova. Vous pouvez utiliser l’application, mais ce qui n’est pas encore sur le serveur sera perdu à la fermeture de la page.',
  refresh: 'Actualiser',
  restingTitle: 'Kestrova est ouverte dans une autre fenêtre',
  restingMessage: 'Une seule fenêtre fonctionne à la fois, pour que rien ne se perde.',
  continueHere: 'Continuer ici',
  screenNotLoaded: 'Impossible de charger cet écran',
  languageNotLoaded: 'Impossible de charger cette langue',
  checkConnection: 'Vérifiez la connexion et réessayez.',
};
