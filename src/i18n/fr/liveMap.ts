export const liveMap = {
  sectionTitle: 'Carte en direct',
  notJoined: 'Vous n’êtes sur aucune carte en direct',
  scanToJoin: 'Scanner le code de l’événement',
  joinedAs: '{{event}} – vous apparaissez sous le nom de {{name}}',
  joinedAsNoEvent: 'Carte en direct – vous apparaissez sous le nom de {{name}}',
  start: 'Partager ma position',
  stop: 'Arrêter le partage',
  liveTitle: 'Votre position est partagée en direct',
  armedTitle: 'Le partage est prêt',
  armedHint:
    'Rien n’est envoyé tant que cet écran est en arrière-plan. Le partage reprend à votre retour.',
  liveHint:
    'Une fois le partage lancé, votre position est envoyée à l’écran sur place toutes les {{seconds}} s. La distance et le temps s’y ajoutent dès que le parcours a commencé.',
  keepsJoin:
    'Cela suspend seulement l’envoi. Vous restez sur la carte et pouvez reprendre sans scanner à nouveau.',
  foregroundOnly:
    'Le partage ne fonctionne que si cet écran est ouvert. Il se suspend si vous changez d’onglet ou quittez l’application, et reprend à votre retour.',
  leave: 'Quitter la carte en direct',
  leaveHint:
    'Vous disparaissez pour de bon de l’écran sur place. Pour revenir, il faudra scanner à nouveau le code auprès de l’entraîneur.',
  endedTitle: 'Carte en direct terminée',
  awayTitle: 'Vous n’êtes plus sur la carte en direct',
  awayMessage:
    'L’application est restée trop longtemps en arrière-plan. Scannez à nouveau le code de l’événement pour revenir.',
  buffering: 'Pas de réseau – positions à envoyer plus tard : {{points}}',
  errorNetwork:
    'Pas de connexion pour l’instant. Les positions sont gardées et partiront dès qu’elle reviendra.',
  errorRateLimited: 'Envois trop fréquents – cela reprend dans un instant.',
  errorUnauthorized:
    'Le serveur n’a pas accepté la connexion. Nouvel essai dans un instant ; vous restez connecté.',
  errorEnded: 'La carte en direct est terminée. Scannez un nouveau code pour revenir.',
  joinedTitle: 'Vous êtes sur la carte en direct',
  joinedMessage:
    '{{event}} – vous apparaissez sous le nom de {{name}}. Au départ, ouvrez « Épreuve en direct » et lancez le partage.',
  joinedMessageNoEvent:
    'Vous apparaissez sous le nom de {{name}}. Au départ, ouvrez « Épreuve en direct » et lancez le partage.',
  openTool: 'Ouvrir « Épreuve en direct »',
  joinFailed: 'Ce code n’a pas fonctionné',
  joinFailedUnknown: 'Ce code n’est plus valable. Demandez-en un nouveau à l’entraîneur.',
  joinFailedNetwork: 'Le serveur est injoignable. Vérifiez votre connexion et scannez à nouveau.',
  joinBusyTitle: 'Déjà sur une carte en direct',
  joinBusyMessage:
    'Vous partagez encore votre position avec {{event}}. Quittez cette carte dans « Épreuve en direct » avant d’en rejoindre une autre.',
  joinBusyMessageNoEvent:
    'Vous partagez encore votre position avec une autre carte en direct. Quittez-la dans « Épreuve en direct » avant de rejoindre celle-ci.',
};
