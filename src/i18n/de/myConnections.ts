export const myConnections = {
  offline: 'Sie sind offline',
  offlineDescription: 'Ihre Verbindungen erscheinen, sobald Sie wieder online sind.',
  loadFailed: 'Ihre Verbindungen konnten nicht geladen werden',
  loadFailedDescription:
    'Der Server war nicht erreichbar. An Ihrem Konto hat sich nichts geändert.',
  title: 'Meine Verbindungen',
  coach: 'Trainer',
  noConnections: 'Keine Verbindungen',
  noConnectionsDescription:
    'Wenn ein Trainer Sie einlädt, sich mit Ihrem Profil zu verbinden, steht die Einladung hier.',
  createOwnProfile: 'Eigenes Profil anlegen',
  discoveredProfiles: 'Gefundene Profile',
  discoveredDescription:
    'Diese Profile passen zu Ihrer E-Mail-Adresse. Fragen Sie die Verbindung an.',
  pendingInvitations: 'Offene Einladungen',
  pendingRequests: 'Offene Anfragen',
  waitingForApproval: 'Wartet auf die Zustimmung des Trainers',
  connectedProfiles: 'Verbundene Profile',
  connectionAccepted: 'Verbindung angenommen',
  declineInvitation: 'Einladung ablehnen',
  declineConfirm: 'Diese Einladung ablehnen?',
  cancelRequest: 'Anfrage zurücknehmen',
  cancelRequestConfirm: 'Diese Anfrage zurücknehmen?',
  revokeConnection: 'Trennen',
  revokeConfirm:
    'Die Verbindung zu diesem Profil trennen? Sie verlieren den Zugriff, und alles, was Sie darin eingetragen haben, verschwindet von Ihren Geräten.',
  requestSent: 'Anfrage gesendet',
  requestConnection: 'Verbindung anfragen',
  disconnect: 'Trennen',
  queuedOffline: 'Vorgemerkt. Wird gesendet, sobald Sie online sind.',
  pendingActions: 'Noch nicht gesendet',
};
