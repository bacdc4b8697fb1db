export const equipment = {
  title: 'Sprzęt',
  name: 'Nazwa',
  type: 'Rodzaj',
  brand: 'Marka',
  model: 'Model',
  serialNumber: 'Numer seryjny',

  noEquipment: 'Nie ma jeszcze sprzętu',
  searchEquipment: 'Szukaj sprzętu…',
  noEquipmentMatch: 'Nie znaleziono sprzętu',
  serialShort: 'nr {{number}}',

  types: {
    rifle: 'Karabinek',
    suit: 'Kombinezon',
    skis: 'Narty',
    poles: 'Kije',
    boots: 'Buty',
    other: 'Inne',
  },
};
