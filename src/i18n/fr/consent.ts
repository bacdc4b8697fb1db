export const consent = {
  privacySettings: 'Confidentialité et données',
  legalAgreements: 'Documents juridiques',
  dataProcessing: 'Traitement des données',
  communications: 'Nos messages',
  yourRights: 'Vos droits',
  required: 'Obligatoire',
  termsAndPrivacy: 'Conditions d’utilisation et politique de confidentialité',
  acceptedOn: 'Acceptation : {{date}}',
  viewTerms: 'Conditions d’utilisation',
  viewPrivacy: 'Politique de confidentialité',
  viewPrivacyPolicy: 'Lire la politique de confidentialité',
  healthDataTitle: 'Données de santé',
  healthDataShort: 'Sommeil, forme physique et entraînements',
  allowHealthData: 'Autoriser les données de santé',
  healthData: {
    title: 'Traitement des données de santé',
    description:
      'Autoriser Kestrova à traiter vos données de santé provenant d’Apple Santé ou de Santé Connect pour suivre le sommeil, la récupération et la forme physique.',
    whatWeCollect: 'Ce que nous recueillons',
    sleepData: 'Durée et qualité du sommeil',
    fitnessMetrics: 'VFC, fréquence cardiaque au repos, VO2max',
    workouts: 'Entraînements et fréquence cardiaque',
    yourRights: 'Vos droits',
    withdrawAnytime: 'Vous pouvez retirer votre consentement à tout moment',
    dataDeleted: 'Le retrait supprime toutes les données de santé',
  },
  cycleDataTitle: 'Données du cycle menstruel',
  cycleDataShort: 'Règles, température basale et prévision du cycle',
  allowCycleData: 'Autoriser les données du cycle',
  cycleData: {
    title: 'Traitement des données du cycle menstruel',
    description:
      'Autoriser Kestrova à traiter les données du cycle menstruel pour adapter ses conseils d’entraînement aux phases du cycle.',
    whatWeCollect: 'Ce que nous recueillons',
    periodDates: 'Début et fin des règles',
    bbtReadings: 'Relevés de température basale',
    cyclePhases: 'Phases calculées du cycle',
    sensitiveDataNotice:
      'Ce sont des données de santé sensibles. Elles ne sont jamais transmises à des tiers ni aux entraîneurs sans votre consentement explicite.',
    yourRights: 'Vos droits',
    withdrawAnytime: 'Vous pouvez retirer votre consentement à tout moment',
    dataDeleted: 'Le retrait supprime toutes les données du cycle',
    neverShared: 'Jamais partagées sans un autre consentement de votre part',
  },
  marketingTitle: 'Messages promotionnels',
  marketingDescription: 'Actualités, conseils et nouveautés de Kestrova.',
  skipForNow: 'Passer pour l’instant',
  cannotWithdrawTerms: 'Retrait impossible',
  deleteAccountInstead:
    'L’accord sur les conditions et la confidentialité ne peut pas être retiré. Si vous ne voulez plus utiliser le service, supprimez votre compte.',
  withdrawal: {
    title: 'Retirer le consentement',
    healthTitle: 'Retirer le consentement pour les données de santé',
    cycleTitle: 'Retirer le consentement pour les données du cycle',
    description: 'Voulez-vous vraiment retirer ce consentement ?',
    healthDescription:
      'Si vous retirez ce consentement, toutes vos données de santé seront supprimées définitivement.',
    cycleDescription:
      'Si vous retirez ce consentement, toutes vos données du cycle menstruel seront supprimées définitivement.',
    willBeDeleted: 'Seront supprimés :',
    healthData: {
      sleep: 'Toutes les données de sommeil',
      fitnessMetrics: 'Toutes les mesures de forme (VFC, poids, etc.)',
      workouts: 'Les entraînements importés qui ne sont pas encore dans votre journal',
    },
    cycleData: {
      periods: 'Toutes les dates de règles',
      bbt: 'Tous les relevés de température basale',
      predictions: 'Les prévisions et statistiques du cycle',
    },
    diaryStays: 'Votre journal reste, avec votre forme du jour.',
    cannotUndo: 'Cette action est irréversible. Vos données seront supprimées définitivement.',
    confirmDelete: 'Retirer et supprimer les données',
    success: 'Consentement retiré, données supprimées.',
  },
  syncRequired: {
    title: 'Consentement nécessaire',
    healthTitle: 'Consentement nécessaire pour les données de santé',
    cycleTitle: 'Consentement nécessaire pour les données du cycle',
    description: 'Sans consentement, vos données ne peuvent pas être synchronisées.',
    healthDescription:
      'Sans votre consentement, {{count}} données de santé ne peuvent pas être envoyées au serveur.',
    healthDescription_one:
      'Sans votre consentement, {{count}} donnée de santé ne peut pas être envoyée au serveur.',
    healthDescription_many:
      'Sans votre consentement, {{count}} de données de santé ne peuvent pas être envoyées au serveur.',
    healthDescription_other:
      'Sans votre consentement, {{count}} données de santé ne peuvent pas être envoyées au serveur.',
    cycleDescription:
      'Sans votre consentement, {{count}} données du cycle ne peuvent pas être envoyées au serveur.',
    cycleDescription_one:
      'Sans votre consentement, {{count}} donnée du cycle ne peut pas être envoyée au serveur.',
    cycleDescription_many:
      'Sans votre consentement, {{count}} de données du cycle ne peuvent pas être envoyées au serveur.',
    cycleDescription_other:
      'Sans votre consentement, {{count}} données du cycle ne peuvent pas être envoyées au serveur.',
    blockedData: 'En attente de synchronisation :',
    dataPreserved:
      'Vos données restent en sécurité sur l’appareil et seront synchronisées dès que vous donnerez votre consentement.',
    grantConsent: 'Consentir et synchroniser',
    later: 'Peut-être plus tard',
  },
  grantFailed: 'Le consentement n’a pas pu être enregistré. Réessayez.',
  downloadMyData: 'Télécharger mes données',
  downloadDescription: 'Toutes vos données personnelles dans un format réutilisable.',
  exportData: 'Exporter les données',
  exportDataDescription:
    'Vous recevrez toutes les données personnelles que Kestrova conserve sur vous.',
  deleteAccount: 'Supprimer le compte',
  deleteAccountDescription: 'Supprime définitivement votre compte et toutes ses données.',
  termsCheckbox: 'J’accepte les conditions d’utilisation et la politique de confidentialité',
  termsRequired:
    'Pour continuer, acceptez les conditions d’utilisation et la politique de confidentialité.',
  viewAuditHistory: 'Historique des consentements',
  viewAuditDescription: 'Ce que vous avez accepté ou retiré, et quand.',
  auditHistory: 'Vos consentements',
  noAuditHistory: 'Aucun changement de consentement pour l’instant.',
  types: {
    terms_privacy: 'Conditions et confidentialité',
    health_data: 'Données de santé',
    cycle_data: 'Données du cycle',
    marketing: 'Messages promotionnels',
  },
  actions: {
    granted: 'Consentement donné',
    withdrawn: 'Consentement retiré',
    updated: 'Consentement renouvelé',
  },
  policyUpdated: 'Nouvelles conditions',
  policyUpdatedDescription:
    'Nos conditions ont changé. Veuillez les lire et les accepter pour continuer à utiliser Kestrova.',
  mustAcceptRequired: 'Pour continuer, acceptez les points obligatoires.',
  updateFailed: 'Le consentement n’a pas pu être renouvelé. Réessayez.',
  acceptAndContinue: 'Accepter et continuer',
  versionChange: 'Passage de la version {{from}} à la version {{to}}',
  consentRequired: 'Votre accord est nécessaire',
  consentRequiredDescription:
    'Pour continuer à utiliser Kestrova, acceptez les conditions obligatoires.',
  requiredToUseApp:
    'Sans cet accord, l’application ne peut pas être utilisée. Vos données sont traitées selon notre politique de confidentialité.',
  termsPrivacy: {
    title: 'Conditions d’utilisation et politique de confidentialité',
    description:
      'Accord nécessaire pour utiliser Kestrova. Il couvre le traitement des données, vos droits et les conditions du service.',
  },
  marketing: {
    title: 'Messages promotionnels',
    description: 'Actualités, conseils, nouveautés et offres de Kestrova.',
  },
  restriction: {
    title: 'Limitation du traitement',
    description:
      'Certains traitements peuvent être limités temporairement. Vos données sont conservées.',
    restrictedStatus: 'Le traitement est actuellement limité',
    notRestricted: 'Aucune limitation',
    statusUnavailable: 'Vos limitations n’ont pas pu être vérifiées',
    manageRestrictions: 'Gérer les limitations',
    selectPurposes: 'Choisissez ce que vous voulez limiter :',
    purposes: {
      analytics: 'Analyses et statistiques',
      sharing: 'Partage des données avec d’autres',
      marketing: 'Messages promotionnels',
      coach_access: 'Accès des entraîneurs à mes données',
      health_sync: 'Synchronisation des données de santé',
    },
    purposeDescriptions: {
      analytics: 'Statistiques d’utilisation et amélioration de l’application',
      sharing: 'Partage de vos données avec les entraîneurs et l’équipe',
      marketing: 'E-mails et notifications publicitaires',
      coach_access: 'Consultation de vos données d’entraînement par les entraîneurs',
      health_sync:
        'Les nouvelles données de sommeil et de forme physique restent sur cet appareil et sont envoyées dès que vous levez la limitation',
    },
    applyRestriction: 'Limiter le traitement',
    liftRestriction: 'Lever toutes les limitations',
    liftQuestion:
      'Vos données seront à nouveau utilisées comme avant. Ceux qui y avaient accès les verront de nouveau.',
    restrictionApplied: 'Le traitement est maintenant limité',
    restrictionLifted: 'Toutes les limitations sont levées',
    reason: 'Motif de la limitation (facultatif)',
    reasonPlaceholder: 'p. ex. données contestées, suppression demandée',
  },
  objection: {
    title: 'Droit d’opposition',
    description:
      'Vous pouvez vous opposer à certains traitements. Une opposition prend effet immédiatement.',
    status: 'Oppositions',
    noObjections: 'Aucune opposition',
    statusUnavailable: 'Vos oppositions n’ont pas pu être vérifiées',
    activeObjections: 'Oppositions actives : {{count}}',
    activeObjections_one: '{{count}} opposition active',
    activeObjections_many: '{{count}} d’oppositions actives',
    activeObjections_other: '{{count}} oppositions actives',
    manageObjections: 'Gérer les oppositions',
    selectTypes: 'Choisissez à quoi vous vous opposez :',
    types: {
      marketing: 'Messages promotionnels',
      profiling: 'Profilage et décisions automatisées',
      analytics: 'Analyses et suivi de l’utilisation',
      coach_sharing: 'Partage des données avec les entraîneurs',
    },
    typeDescriptions: {
      marketing: 'Ne plus recevoir de messages promotionnels',
      profiling: 'Plus de décisions automatisées à partir de vos données',
      analytics: 'Plus de statistiques sur votre utilisation',
      coach_sharing: 'Ne plus partager vos données avec les entraîneurs',
    },
    applyObjection: 'S’opposer',
    withdrawObjection: 'Retirer les oppositions',
    objectionApplied: 'Opposition enregistrée',
    objectionWithdrawn: 'Opposition retirée',
    alreadyObjected: 'Votre opposition couvre déjà tout ce qui est sélectionné',
    noActiveObjections: 'Aucune opposition choisie pour le retrait',
    reason: 'Motif de l’opposition (facultatif)',
    reasonPlaceholder: 'p. ex. je ne veux pas d’e-mails publicitaires',
    unsubscribeLink: 'Vous pouvez aussi vous désabonner par le lien des e-mails',
  },
};
