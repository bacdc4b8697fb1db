export const myConnections = {
  coach: 'Entraîneur',
};
