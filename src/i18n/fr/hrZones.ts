export const hrZones = {
  suggestion: {
    title:
      'Votre FC la plus haute est de {{observed}} bpm, bien au-dessus des {{assumed}} bpm que nous supposons.',
    body: 'Votre charge est calculée avec une FC max estimée d’après l’âge. D’après {{count}} séances de l’année écoulée, ces zones correspondent à votre fréquence cardiaque réelle.',
    body_one:
      'Votre charge est calculée avec une FC max estimée d’après l’âge. D’après {{count}} séance de l’année écoulée, ces zones correspondent à votre fréquence cardiaque réelle.',
    body_many:
      'Votre charge est calculée avec une FC max estimée d’après l’âge. D’après {{count}} de séances de l’année écoulée, ces zones correspondent à votre fréquence cardiaque réelle.',
    body_other:
      'Votre charge est calculée avec une FC max estimée d’après l’âge. D’après {{count}} séances de l’année écoulée, ces zones correspondent à votre fréquence cardiaque réelle.',
    dated: 'Valable à partir d’aujourd’hui. Les séances déjà notées gardent leurs valeurs.',
    accept: 'Utiliser {{bpm}} bpm',
    notNow: 'Pas maintenant',
  },
  title: 'Zones d’entraînement',
  subtitle: 'Zones de FC pour une intensité plus juste',
  maxHR: 'Fréquence cardiaque maximale',
  calculateFromAge: 'Calculer d’après l’âge',
  ageBasedValue: '{{maxHR}} bpm (formule de Tanaka : 208 − 0,7 × âge)',
  noBirthDate: 'Date de naissance manquante ({{defaultMaxHR}} bpm par défaut)',
  manualMaxHR: 'Saisir la valeur',
  bpm: 'bpm',
  effectiveMaxHR: 'FC max utilisée',
  zoneThresholds: 'Limites des zones',
  thresholdsDescription: 'La fréquence cardiaque où finit chaque zone',
  dragToAdjust: 'Faites glisser les limites ou saisissez les valeurs',
  resetToDefaults: 'Rétablir les valeurs par défaut',
  resetTitle: 'Rétablir les valeurs par défaut ?',
  resetMessage: 'Toutes les limites reviendront aux valeurs par défaut (60/70/80/90 %).',
  recalculateZones: 'Recalculer les zones d’après la FC max',
  zones: {
    recovery: 'Récup',
    endurance: 'Endurance',
    tempo: 'Tempo',
    threshold: 'Seuil',
    vo2max: 'VO2max',
  },
};
