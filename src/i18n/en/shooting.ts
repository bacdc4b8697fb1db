export const shooting = {
  shootings: 'Shootings',
  date: 'Date',
  time: 'Time',
  type: 'Type',
  notes: 'Notes',
  hits: 'Hits',
  types: { training: 'Training', zeroing: 'Zeroing', race: 'Race' },
};
