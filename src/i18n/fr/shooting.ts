export const shooting = {
  shootings: 'Séances de tir',
  date: 'Date',
  time: 'Heure',
  type: 'Type',
  notes: 'Notes',
  hits: 'Balles réussies',
  types: { training: 'Entraînement', zeroing: 'Réglage', race: 'Course' },
};
