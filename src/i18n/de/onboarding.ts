export const onboarding = {
  skip: 'Überspringen',
  next: 'Weiter',
  getStarted: 'Los geht’s',
  trackShots: {
    title: 'Jeder Schuss zählt',
    description:
      'Halten Sie genau fest, wo jeder Schuss sitzt, und sehen Sie, wie Sie in Training und Wettkampf schießen.',
  },
  manageAthletes: {
    title: 'Alle Athleten an einem Ort',
    description: 'Legen Sie Ihre Athleten an und sehen Sie, wie sich das ganze Team entwickelt.',
  },
  organizeEvents: {
    title: 'Wettkämpfe und Trainingslager',
    description:
      'Planen Sie Termine, tragen Sie Ihre Athleten ein und behalten Sie die Ergebnisse im Blick.',
  },
  analyzePerformance: {
    title: 'Sehen, woran es liegt',
    description: 'Genaue Statistiken zeigen, wo noch etwas drin ist und wie Sie vorankommen.',
  },
};
