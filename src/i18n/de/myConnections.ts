export const myConnections = {
  coach: 'Trainer',
  requestConnection: 'Verbindung anfragen',
};
