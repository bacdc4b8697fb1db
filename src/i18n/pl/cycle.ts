export const cycle = {
  dataTypes: {
    cycle: 'Wpisy cyklu',
    bbt: 'Pomiary temperatury podstawowej',
  },
  chartOverlay: { phaseColors: 'Kolory faz na wykresach' },
};
