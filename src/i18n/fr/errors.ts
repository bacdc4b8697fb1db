export const errors = {
  title: 'Une erreur est survenue',
  message:
    'L’application a rencontré une erreur inattendue et n’a pas pu terminer l’action. Réessayez et, si le problème persiste, redémarrez l’application.',
  screen: 'Écran',
  screenError: 'Cet écran ne fonctionne plus',
  screenErrorMessage:
    'Une erreur est survenue sur cet écran. Réessayez ou revenez en arrière pour continuer.',
  details: 'Détails',
  tryAgain: 'Réessayer',
};
