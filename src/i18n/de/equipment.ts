export const equipment = {
  title: 'Ausrüstung',
  name: 'Name',
  type: 'Art',
  brand: 'Marke',
  model: 'Modell',
  serialNumber: 'Seriennummer',

  types: {
    rifle: 'Gewehr',
    suit: 'Anzug',
    skis: 'Ski',
    poles: 'Stöcke',
    boots: 'Schuhe',
    other: 'Sonstiges',
  },
};
