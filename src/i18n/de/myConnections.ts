export const myConnections = {
  coach: 'Trainer',
};
