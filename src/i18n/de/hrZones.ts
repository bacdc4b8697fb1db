export const hrZones = {
  suggestion: {
    title:
      'Ihr höchster gemessener Puls liegt bei {{observed}} bpm, deutlich über den {{assumed}} bpm, mit denen wir rechnen.',
    body: 'Ihre Belastung wird derzeit mit einem nach dem Alter geschätzten Maximalpuls berechnet. Diese Zonen beruhen auf {{count}} Einheiten des letzten Jahres und passen zu Ihrem tatsächlichen Puls.',
    body_one:
      'Ihre Belastung wird derzeit mit einem nach dem Alter geschätzten Maximalpuls berechnet. Diese Zonen beruhen auf {{count}} Einheit des letzten Jahres und passen zu Ihrem tatsächlichen Puls.',
    body_other:
      'Ihre Belastung wird derzeit mit einem nach dem Alter geschätzten Maximalpuls berechnet. Diese Zonen beruhen auf {{count}} Einheiten des letzten Jahres und passen zu Ihrem tatsächlichen Puls.',
    dated: 'Gilt ab heute. Bereits eingetragene Einheiten behalten ihre Werte.',
    accept: '{{bpm}} bpm übernehmen',
    notNow: 'Nicht jetzt',
  },
  title: 'Pulszonen',
  subtitle: 'Damit die Trainingsintensität stimmt',
  maxHR: 'Maximalpuls',
  calculateFromAge: 'Nach Alter berechnen',
  ageBasedValue: '{{maxHR}} bpm (Tanaka-Formel: 208 − 0,7 × Alter)',
  noBirthDate: 'Ohne Geburtsdatum rechnen wir mit {{defaultMaxHR}} bpm',
  manualMaxHR: 'Selbst eingeben',
  bpm: 'bpm',
  effectiveMaxHR: 'Verwendeter Maximalpuls',
  zoneThresholds: 'Zonengrenzen',
  thresholdsDescription: 'Bis zu welchem Puls jede Zone reicht',
  dragToAdjust: 'Grenzen verschieben oder Werte eingeben',
  resetToDefaults: 'Auf Standard zurücksetzen',
  resetTitle: 'Zonen zurücksetzen?',
  resetMessage: 'Alle Zonengrenzen werden auf die Standardwerte gesetzt (60/70/80/90 %).',
  recalculateZones: 'Zonen daraus berechnen',
  zones: {
    recovery: 'Erholung',
    endurance: 'Grundlage',
    tempo: 'Tempo',
    threshold: 'Schwelle',
    vo2max: 'VO2max',
  },
};
