export const tips = {
  addFirstAthlete: 'Add your first athlete to start tracking shooting performance',
  selectAthleteFirst: 'Select an athlete first',
  tapToAddShot: 'Tap the target to add a shot',
  switchStance: 'Switch between prone and standing here',
  addNewTarget: 'Tap + for the next target',
  addEquipment: 'Add rifles, skis and other equipment to keep track of them',
  assignEquipment: 'Assign equipment to athletes for better tracking',
  tutorialWelcome: 'Your first shooting session in four steps',
  tutorialSelectAthlete: 'Choose who is shooting',
  tutorialAddShot: 'Tap the target where the shot landed',
  tutorialSwitchStance: 'Choose prone or standing',
  tutorialAddTarget: 'Add a new target for the next bout',
};
