export const cycle = {
  dataTypes: {
    cycle: 'Záznamy cyklu',
    bbt: 'Měření bazální teploty',
  },
};
