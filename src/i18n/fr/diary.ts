export const diary = {
  planned: 'Prévu',
};
