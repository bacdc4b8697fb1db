export const shotDetection = {
  title: 'Détection des impacts (bêta)',
  selfTest: '1 · Tester OpenCV',
  selfTestPassed_one: 'OpenCV fonctionne ✓ – contours trouvés sur une image de 5×5 : {{count}}',
  selfTestPassed_many: 'OpenCV fonctionne ✓ – contours trouvés sur une image de 5×5 : {{count}}',
  selfTestPassed_other: 'OpenCV fonctionne ✓ – contours trouvés sur une image de 5×5 : {{count}}',
  selfTestFailed: 'Échec de l’appel à OpenCV : {{message}}',
  paperPhoto: '2 · Photo d’une cible en papier',
  boardPhoto: '2 · Photo d’une cible de biathlon',
  errorTitle: 'Erreur OpenCV',
  errorHint:
    'Le traitement d’image manque peut-être à cet appareil ou à cette version de l’application. Une version plus récente peut l’avoir.',
  showMask: 'Afficher le masque',
  showPhoto: 'Afficher la photo',
  figures: 'Contours : {{contours}} · {{ms}} ms · {{width}}×{{height}}',
  ringFound: 'Anneau de la cible : trouvé · Impacts : {{holes}}',
  ringMissing: 'Anneau de la cible : NON trouvé · Impacts : {{holes}}',
  hits: 'Balles réussies détectées : {{hits}} / 5',
  about:
    'Une première expérience de traitement d’image classique. Ses réglages sont encore affinés sur de vraies photos.',
};
