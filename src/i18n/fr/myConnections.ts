export const myConnections = {
  coach: 'Entraîneur',
  requestConnection: 'Envoyer une demande',
};
