export const equipment = {
  title: 'Matériel',
  name: 'Nom',
  type: 'Type',
  brand: 'Marque',
  model: 'Modèle',
  serialNumber: 'Numéro de série',

  types: {
    rifle: 'Carabine',
    suit: 'Combinaison',
    skis: 'Skis',
    poles: 'Bâtons',
    boots: 'Chaussures',
    other: 'Autre',
  },
};
