export const cycle = {
  dataTypes: {
    cycle: 'Cycles enregistrés',
    bbt: 'Relevés de température basale',
  },
};
