export const exportTexts = {
  networkFailed: 'Serveur injoignable. Vérifiez votre connexion et réessayez, rien n’a été perdu.',
  failed: 'Échec de l’export',
  rateLimited: 'Trop de requêtes. Patientez un instant et réessayez.',
  notAuthenticated: 'Connectez-vous pour télécharger le document',
  noSessions: 'Aucune séance de tir trouvée',
  noAthletes: 'Aucun athlète dans cet événement',
  downloadFailed: 'Échec du téléchargement',
  emptyFile: 'Le fichier téléchargé est vide',
  noDownloadUrl: 'Le serveur n’a pas envoyé de lien de téléchargement',
  linkExpired: 'Le lien vers le PDF a expiré. Réessayez.',
  unknownError: 'Erreur inconnue',
};
