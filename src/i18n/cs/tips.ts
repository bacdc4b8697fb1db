export const tips = {
  addFirstAthlete: 'Přidejte prvního sportovce a začněte sledovat jeho střelbu',
  selectAthleteFirst: 'Nejdřív vyberte sportovce',
  tapToAddShot: 'Klepnutím na terč přidáte ránu',
  switchStance: 'Tady přepnete mezi polohou vleže a vstoje',
  addNewTarget: 'Další terč přidáte tlačítkem +',
  addEquipment: 'Přidejte malorážky, lyže a další vybavení, ať v něm máte přehled',
  assignEquipment: 'Přiřaďte vybavení sportovcům, ať víte, kdo co má',
  tutorialWelcome: 'První střelba ve čtyřech krocích',
  tutorialSelectAthlete: 'Vyberte, kdo střílí',
  tutorialAddShot: 'Klepněte na terč tam, kam rána padla',
  tutorialSwitchStance: 'Zvolte vleže, nebo vstoje',
  tutorialAddTarget: 'Pro další položku přidejte nový terč',
};
