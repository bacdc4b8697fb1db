export const equipment = {
  title: 'Sprzęt',
  name: 'Nazwa',
  type: 'Rodzaj',
  brand: 'Marka',
  model: 'Model',
  serialNumber: 'Numer seryjny',

  types: {
    rifle: 'Karabinek',
    suit: 'Kombinezon',
    skis: 'Narty',
    poles: 'Kije',
    boots: 'Buty',
    other: 'Inne',
  },
};
