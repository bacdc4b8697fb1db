export const medicalDisclaimer = {
  title: 'Avertissement médical',
  notMedicalDevice: 'Kestrova N’EST PAS un dispositif médical',
  notMedicalDeviceDescription:
    'L’application ne fournit ni diagnostic, ni traitement, ni conseil médical.',
  recoveryScore: {
    title: 'À propos de l’état de forme',
    description:
      'L’état de forme calculé est une simple suggestion, pas une prescription médicale.',
    points: [
      'Il repose sur des mesures de forme générales, pas sur un examen clinique',
      'Il aide à planifier l’entraînement et ne remplace pas l’avis d’un professionnel',
      'Sa précision dépend de vos données et de vos appareils',
      'Consultez toujours un professionnel de santé avant un nouveau programme d’entraînement',
    ],
  },
  cycleTracking: {
    title: 'À propos du suivi du cycle',
    description: 'Le suivi du cycle sert uniquement à adapter l’entraînement.',
    warnings: [
      'NE PAS utiliser pour prévoir la fertilité ou planifier une grossesse',
      'NE PAS utiliser comme moyen de contraception',
      'Ne détecte ni grossesse ni maladie',
      'Chaque corps réagit différemment',
    ],
    consultDoctor: 'Pour toute question de santé, consultez toujours un professionnel.',
  },
  thirdPartyData: {
    title: 'Données de santé de tiers',
    description: 'Données de santé importées d’Apple Santé ou de Santé Connect.',
    notice:
      'Nous ne vérifions pas l’exactitude de ces données. Elle dépend de vos appareils et de vos applications.',
  },
  seekMedicalAdvice: {
    title: 'Quand consulter un médecin',
    situations: [
      'Avant de commencer une nouvelle activité physique ou un nouveau programme d’entraînement',
      'En cas de douleur, de gêne ou de symptômes inhabituels',
      'Si vous avez déjà une maladie',
      'Si vous êtes enceinte ou pensez l’être',
      'Pour toute décision médicale, tout diagnostic ou tout traitement',
    ],
  },
  emergency: {
    title: 'Urgence',
    message:
      'En cas de douleur dans la poitrine, d’essoufflement important, de malaise ou de tout autre signe d’urgence, arrêtez immédiatement d’utiliser l’application et appelez les secours.',
  },
  viewFullDisclaimer: 'Voir l’avertissement complet',
  learnMore: 'En savoir plus',
  iUnderstand: 'J’ai compris',
};
