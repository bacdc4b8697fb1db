export const myConnections = {
  coach: 'Trenér',
  requestConnection: 'Požádat o propojení',
};
