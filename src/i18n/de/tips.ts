export const tips = {
  addFirstAthlete: 'Legen Sie den ersten Athleten an, um sein Schießen auszuwerten',
  selectAthleteFirst: 'Wählen Sie zuerst einen Athleten aus',
  tapToAddShot: 'Auf die Scheibe tippen, um einen Schuss einzutragen',
  switchStance: 'Hier wechseln Sie zwischen liegend und stehend',
  addNewTarget: 'Mit + kommt die nächste Scheibe',
  addEquipment: 'Tragen Sie Gewehre, Ski und andere Ausrüstung ein, um den Überblick zu behalten',
  assignEquipment: 'Weisen Sie Ausrüstung zu, dann sehen Sie, wer was hat',
  tutorialWelcome: 'Die erste Schießeinheit in vier Schritten',
  tutorialSelectAthlete: 'Wählen Sie, wer schießt',
  tutorialAddShot: 'Tippen Sie dorthin, wo der Schuss sitzt',
  tutorialSwitchStance: 'Wählen Sie liegend oder stehend',
  tutorialAddTarget: 'Nehmen Sie für die nächste Einlage eine neue Scheibe',
};
