export const equipment = {
  title: 'Vybavení',
  name: 'Název',
  type: 'Typ',
  brand: 'Značka',
  model: 'Model',
  serialNumber: 'Výrobní číslo',

  types: {
    rifle: 'Malorážka',
    suit: 'Kombinéza',
    skis: 'Lyže',
    poles: 'Hůlky',
    boots: 'Boty',
    other: 'Jiné',
  },
};
