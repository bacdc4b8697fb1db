export const equipment = {
  title: 'Ausrüstung',
  name: 'Name',
  type: 'Art',
  brand: 'Marke',
  model: 'Modell',
  serialNumber: 'Seriennummer',

  noEquipment: 'Noch keine Ausrüstung',
  searchEquipment: 'Ausrüstung suchen…',
  noEquipmentMatch: 'Keine Ausrüstung gefunden',
  serialShort: 'SN {{number}}',

  types: {
    rifle: 'Gewehr',
    suit: 'Rennanzug',
    skis: 'Ski',
    poles: 'Stöcke',
    boots: 'Schuhe',
    other: 'Sonstiges',
  },
};
