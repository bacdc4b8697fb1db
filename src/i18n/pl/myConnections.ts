export const myConnections = {
  coach: 'Trener',
  requestConnection: 'Poproś o połączenie',
};
