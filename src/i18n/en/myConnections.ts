export const myConnections = {
  coach: 'Coach',
  requestConnection: 'Request Connection',
};
