export const medicalDisclaimer = {
  title: 'Medizinischer Hinweis',
  notMedicalDevice: 'Kestrova ist KEIN Medizinprodukt',
  notMedicalDeviceDescription:
    'Die App stellt keine Diagnosen, behandelt nicht und gibt keinen medizinischen Rat.',
  recoveryScore: {
    title: 'Hinweis zur Trainingsbereitschaft',
    description: 'Die Trainingsbereitschaft ist nur ein Vorschlag, keine ärztliche Anweisung.',
    points: [
      'Beruht auf allgemeinen Fitnesswerten, nicht auf ärztlichen Untersuchungen',
      'Hilft bei der Trainingsplanung und ersetzt kein fachliches Urteil',
      'Die Genauigkeit hängt von Ihren Angaben und Geräten ab',
      'Sprechen Sie vor einem neuen Trainingsprogramm immer mit medizinischem Fachpersonal',
    ],
  },
  cycleTracking: {
    title: 'Hinweis zum Zyklustracking',
    description: 'Das Zyklustracking dient nur dazu, das Training anzupassen.',
    warnings: [
      'NICHT zur Bestimmung fruchtbarer Tage oder zur Familienplanung verwenden',
      'NICHT als Verhütungsmittel verwenden',
      'Erkennt weder Schwangerschaften noch Krankheiten',
      'Jeder Körper reagiert anders',
    ],
    consultDoctor: 'Besprechen Sie gesundheitliche Fragen immer ärztlich.',
  },
  thirdPartyData: {
    title: 'Gesundheitsdaten von Dritten',
    description: 'Gesundheitsdaten, die aus Apple Health oder Health Connect importiert wurden.',
    notice:
      'Wir prüfen die Genauigkeit dieser Daten nicht. Sie hängt von Ihren Geräten und Apps ab.',
  },
  seekMedicalAdvice: {
    title: 'Wann Sie ärztlichen Rat einholen sollten',
    situations: [
      'Bevor Sie mit einer neuen Sportart oder einem neuen Trainingsprogramm beginnen',
      'Bei Schmerzen, Beschwerden oder ungewöhnlichen Symptomen',
      'Wenn Sie bereits eine Erkrankung haben',
      'Wenn Sie schwanger sind oder sein könnten',
      'Vor allen Entscheidungen über Gesundheit, Diagnosen oder Behandlungen',
    ],
  },
  emergency: {
    title: 'Notfall',
    message:
      'Bei Brustschmerzen, starker Atemnot, Ohnmacht oder anderen Anzeichen eines Notfalls legen Sie die App sofort weg und rufen Sie den Rettungsdienst.',
  },
  viewFullDisclaimer: 'Ganzen Hinweis ansehen',
  learnMore: 'Mehr erfahren',
  iUnderstand: 'Verstanden',
};
