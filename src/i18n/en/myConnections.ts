export const myConnections = {
  coach: 'Coach',
};
