export const tips = {
  addFirstAthlete: 'Dodaj pierwszego zawodnika, aby śledzić jego strzelanie',
  selectAthleteFirst: 'Najpierw wybierz zawodnika',
  tapToAddShot: 'Dotknij tarczy, aby dodać strzał',
  switchStance: 'Tu zmienisz pozycję: leżąc lub stojąc',
  addNewTarget: 'Kolejną tarczę dodasz przyciskiem +',
  addEquipment: 'Dodaj karabinki, narty i inny sprzęt, aby mieć nad nim kontrolę',
  assignEquipment: 'Przypisz sprzęt zawodnikom, aby wiedzieć, kto co ma',
  tutorialWelcome: 'Pierwsze strzelanie w czterech krokach',
  tutorialSelectAthlete: 'Wybierz, kto strzela',
  tutorialAddShot: 'Dotknij tarczy w miejscu przestrzeliny',
  tutorialSwitchStance: 'Wybierz leżąc lub stojąc',
  tutorialAddTarget: 'Na kolejną serię dodaj nową tarczę',
};
