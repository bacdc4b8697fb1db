export const availability = {
  title: 'Disponibilité',
  available: 'Disponible',
  availableHint: 'Rien n’est noté. Votre entraîneur voit les données habituelles.',
  states: {
    away: 'Absence',
    injured: 'Blessure',
    ill: 'Maladie',
    unavailable: 'Indisponible',
  },
  record: 'Noter',
  imBack: 'Je suis de retour',
  availableAgain: 'De nouveau disponible',
  availableTomorrow: 'De nouveau disponible dès demain',
  from: 'Du',
  until: 'Au',
  addEndDate: 'Ajouter une date de fin',
  openEndedHint:
    'Si vous ne connaissez pas encore la fin, laissez-la ouverte. Vous pourrez la fixer à tout moment.',
  notePlaceholder: 'Note (facultatif)',
  save: 'Enregistrer',
  saveError:
    'Enregistrement impossible. La saisie reste sur ce téléphone et sera synchronisée plus tard.',
  endBeforeStart: 'La fin ne peut pas précéder le début.',
  sinceOpen: 'Depuis le {{date}} · en cours',
  notSyncedYet: 'Pas encore synchronisé',
  history: 'Historique',
  noHistory: 'Rien n’est encore noté.',
  deleteTitle: 'Supprimer cette saisie ?',
  deleteWarning:
    'Elle disparaît définitivement de l’historique. Si vous êtes de retour, indiquez plutôt la fin.',
  privacyAway: 'Votre entraîneur voit votre absence. Ce n’est pas une donnée de santé.',
  privacyHealth:
    'Votre entraîneur voit que vous êtes indisponible. Il ne voit la raison que si vous la partagez ou s’il l’a notée lui-même.',
};
