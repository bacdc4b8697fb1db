export const myConnections = {
  coach: 'Trenér',
};
