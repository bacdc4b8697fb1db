export const cycle = {
  dataTypes: {
    cycle: 'Záznamy cyklu',
    bbt: 'Měření bazální teploty',
  },
  chartOverlay: { phaseColors: 'Barvy fází v grafech' },
};
