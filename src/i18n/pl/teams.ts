export const teams = {
  title: 'Drużyny',
  name: 'Nazwa drużyny',
  description: 'Opis',
  color: 'Kolor',
};
