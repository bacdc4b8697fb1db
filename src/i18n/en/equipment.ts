export const equipment = {
  title: 'Equipment',
  name: 'Name',
  type: 'Type',
  brand: 'Brand',
  model: 'Model',
  serialNumber: 'Serial number',

  noEquipment: 'No equipment yet',
  searchEquipment: 'Search equipment...',
  noEquipmentMatch: 'No equipment matches your search',
  serialShort: 'SN {{number}}',

  types: {
    rifle: 'Rifle',
    suit: 'Suit',
    skis: 'Skis',
    poles: 'Poles',
    boots: 'Boots',
    other: 'Other',
  },
};
