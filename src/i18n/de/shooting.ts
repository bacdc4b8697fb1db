export const shooting = {
  shootings: 'Schießeinheiten',
  date: 'Datum',
  time: 'Uhrzeit',
  type: 'Art',
  notes: 'Notizen',
  hits: 'Treffer',

  types: { training: 'Training', zeroing: 'Anschießen', race: 'Wettkampf' },
};
