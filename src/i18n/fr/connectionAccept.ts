export const connectionAccept = {
  title: 'Relier votre compte',
  invalidToken: 'Ce lien n’est pas valable ou a expiré.',
  invitationNotFound: 'Cette invitation n’existe pas.',
  offlineError: 'Il faut être en ligne pour accepter cette invitation.',
  acceptFailed: 'L’invitation n’a pas pu être acceptée. Réessayez.',
  success: 'C’est fait',
  successMessage:
    'Votre compte est relié au profil « {{name}} ». Vos données d’entraînement et vos statistiques vous attendent.',
  takesHome:
    'L’accueil montrera alors le profil tenu par {{coachName}}. Le vôtre, « {{name}} », reste parmi les athlètes avec toutes ses données. Pour le revoir à l’accueil, choisissez « Dissocier mon compte » sous « Mes profils reliés », dans les paramètres.',
  earlierProfile:
    'Vos entrées précédentes restent dans votre propre profil « {{name}} ». Vous le trouverez parmi les athlètes.',
  invitationMessage: '{{coachName}} vous invite à relier votre compte à un profil d’athlète.',
  loginRequired: 'Connectez-vous pour accepter cette invitation.',
  accept: 'Accepter',
  loginAndAccept: 'Se connecter et accepter',
  decline: 'Refuser',
  accepting: 'Acceptation…',
  goToLogin: 'Se connecter',
  viewConnections: 'Voir mes profils reliés',
};
