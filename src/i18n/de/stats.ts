export const stats = {
  shot1: '1. Schuss',
  shot2: '2. Schuss',
  shot3: '3. Schuss',
  shot4: '4. Schuss',
  shot5: '5. Schuss',
  selectDate: 'Datum wählen',
};
