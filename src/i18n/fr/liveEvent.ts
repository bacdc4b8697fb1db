export const liveEvent = {
  connected: 'Connecté : {{name}} ({{size}})',
  notConnected: 'Aucun panneau connecté',
  openPanelSettings: 'Connecter un panneau',
  mode: {
    track: 'Parcours',
    clock: 'Horloge',
    text: 'Message',
  },
  text: {
    label: 'Message',
    placeholder: 'p. ex. ALLEZ ANNA',
    empty: 'Saisissez un message pour voir ce qu’il donnera sur le panneau.',
    overflow_one: '{{count}} seule ligne tient sur ce panneau, le reste n’est pas affiché.',
    overflow_many:
      'Seules les {{count}} premières lignes tiennent sur ce panneau, le reste n’est pas affiché.',
    overflow_other:
      'Seules les {{count}} premières lignes tiennent sur ce panneau, le reste n’est pas affiché.',
    dropped:
      'Certains caractères ne peuvent pas être affichés et ont été retirés. Le panneau montre des majuscules, des chiffres et une ponctuation simple, sans accents.',
    show: 'Afficher sur le panneau',
    clear: 'Effacer le panneau',
    hint: 'Le message reste sur le panneau jusqu’à ce que vous l’effaciez ou qu’un autre mode prenne la main.',
    status: {
      shown: 'Sur le panneau',
      cleared: 'Panneau effacé',
      busy: 'Le panneau affiche une séance de tir.',
      failed: 'Le panneau n’a pas accepté le message. Réessayez.',
    },
  },
  reading: {
    distance: 'Distance',
    pace: 'Allure',
    time: 'Temps',
  },
  showOnPanel: 'Sur le panneau',
  nothingSelected: 'Choisissez au moins une valeur à envoyer au panneau.',
  unit: {
    m: 'm',
    km: 'km',
  },
  distanceReady: 'Prêt à partir',
  paceUnit: 'min/km',
  paceHint:
    'L’allure est la moyenne du dernier kilomètre, ou des 200 derniers mètres avant le premier kilomètre.',
  initialDistance: 'Partir de',
  initialDistanceHint:
    'Vous avez déjà roulé avant d’allumer le panneau ? Saisissez la distance ici et le panneau continue à partir de là.',
  distanceHint:
    'La distance compte à partir de l’endroit où vous appuyez sur « Départ ». Gardez le téléphone sur le vélo, écran allumé : la mesure s’arrête quand il se verrouille.',
  gpsDeniedHint:
    'L’accès à la position est désactivé. Autorisez-le pour Kestrova dans les paramètres du téléphone.',
  gps: {
    acquiring: 'Recherche du GPS…',
    tracking: 'Mesure en cours',
    denied: 'Pas d’accès à la position',
    unavailable: 'Pas de signal GPS',
  },
  slowPanelHint:
    'Ce panneau redessine toute l’image à chaque fois et suit le téléphone avec une ou deux secondes de retard. Distance et allure suivent bien ; un compte à rebours avance par à-coups.',
  resendClock: 'Afficher l’horloge à nouveau',
  clockFace: 'Cadran {{style}} : touchez pour essayer le suivant',
  clockFaceHint:
    'Si le panneau reste vide, il n’a peut-être pas ce cadran. Essayez les suivants et renvoyez.',
  clockHint: 'Le panneau affiche l’heure et la tient lui-même, il n’y a rien d’autre à faire.',
  countdownLength: 'Compte à rebours',
  noCountdown: 'Aucun',
  phaseReady: 'Prêt',
  phaseCountDown: 'Avant le départ',
  phaseCountUp: 'Depuis le départ',
  start: 'Départ',
  stop: 'Arrêt',
  lastRun: 'Dernier temps : {{time}}',
  leaveTitle: 'Arrêter la mesure ?',
  leaveMessage: 'Le temps et la distance s’arrêtent si vous quittez cette page.',
};
