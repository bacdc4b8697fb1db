export const equipment = {
  title: 'Vybavení',
  name: 'Název',
  type: 'Typ',
  brand: 'Značka',
  model: 'Model',
  serialNumber: 'Výrobní číslo',

  noEquipment: 'Zatím žádné vybavení',
  searchEquipment: 'Hledat vybavení…',
  noEquipmentMatch: 'Hledání neodpovídá žádné vybavení',
  serialShort: 'v. č. {{number}}',

  types: {
    rifle: 'Malorážka',
    suit: 'Kombinéza',
    skis: 'Lyže',
    poles: 'Hůlky',
    boots: 'Boty',
    other: 'Jiné',
  },
};
