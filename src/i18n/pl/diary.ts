export const diary = {
  planned: 'Zaplanowane',
};
