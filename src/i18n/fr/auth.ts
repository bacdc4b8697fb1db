export const auth = {
  login: 'Se connecter',
  logout: 'Se déconnecter',
  email: 'E-mail',
  password: 'Mot de passe',
  tagline: 'Suivi de l’entraînement et du tir',
  logoutWithPendingTitle: 'Les modifications non envoyées seront perdues',
  logoutAnyway: 'Se déconnecter et les abandonner',
  sessionExpired: 'Votre session a expiré. Veuillez vous reconnecter.',
  sessionExpiredTitle: 'Session expirée',
  sessionExpiredUnsaved_one:
    'Votre session a expiré. {{count}} modification non envoyée sera synchronisée dès que vous vous reconnecterez.\n\nConnectez-vous pour continuer.',
  sessionExpiredUnsaved_many:
    'Votre session a expiré. {{count}} de modifications non envoyées seront synchronisées dès que vous vous reconnecterez.\n\nConnectez-vous pour continuer.',
  sessionExpiredUnsaved_other:
    'Votre session a expiré. {{count}} modifications non envoyées seront synchronisées dès que vous vous reconnecterez.\n\nConnectez-vous pour continuer.',
};
