export const equipment = {
  title: 'Equipment',
  name: 'Name',
  type: 'Type',
  brand: 'Brand',
  model: 'Model',
  serialNumber: 'Serial number',

  types: {
    rifle: 'Rifle',
    suit: 'Suit',
    skis: 'Skis',
    poles: 'Poles',
    boots: 'Boots',
    other: 'Other',
  },
};
