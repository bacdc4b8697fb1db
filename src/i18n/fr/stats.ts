export const stats = {
  shot1: '1re balle',
  shot2: '2e balle',
  shot3: '3e balle',
  shot4: '4e balle',
  shot5: '5e balle',
  selectDate: 'Choisir une date',
};
