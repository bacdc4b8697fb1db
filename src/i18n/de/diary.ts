export const diary = {
  planned: 'Geplant',
};
