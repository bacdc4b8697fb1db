export const myConnections = {
  coach: 'Trener',
};
