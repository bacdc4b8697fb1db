export const diary = {
  planned: 'Planned',
};
