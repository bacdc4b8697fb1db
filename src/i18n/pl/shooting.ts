export const shooting = {
  shootings: 'Strzelania',
  date: 'Data',
  time: 'Godzina',
  type: 'Rodzaj',
  notes: 'Notatki',
  hits: 'Trafienia',

  types: { training: 'Trening', zeroing: 'Przystrzelanie', race: 'Zawody' },
};
