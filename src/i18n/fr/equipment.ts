export const equipment = {
  title: 'Matériel',
  name: 'Nom',
  type: 'Type',
  brand: 'Marque',
  model: 'Modèle',
  serialNumber: 'Numéro de série',

  noEquipment: 'Pas encore de matériel',
  searchEquipment: 'Rechercher du matériel…',
  noEquipmentMatch: 'Aucun matériel trouvé',
  serialShort: 'n° {{number}}',

  types: {
    rifle: 'Carabine',
    suit: 'Combinaison',
    skis: 'Skis',
    poles: 'Bâtons',
    boots: 'Chaussures',
    other: 'Autre',
  },
};
