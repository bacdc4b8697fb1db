export const diary = {
  planned: 'V plánu',
};
