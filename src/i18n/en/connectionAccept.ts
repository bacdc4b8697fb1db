export const connectionAccept = {
  title: 'Connection Invitation',
  invalidToken: 'This invitation link is invalid or has expired.',
  invitationNotFound: 'Invitation not found.',
  offlineError: 'You need to be online to accept this invitation.',
  acceptFailed: 'Failed to accept the connection. Please try again.',
  success: 'Connected!',
  successMessage:
    'You are now connected to {{name}}. You can view your training data and statistics.',
  takesHome:
    'Home will then show the profile that {{coachName}} keeps. Your own profile, “{{name}}”, keeps all its records: you will find it among the athletes. To have it on Home again, tap “Disconnect” in Settings, under “My Connections”.',
  earlierProfile:
    'Your earlier entries stay in your own profile “{{name}}”. You will find it among the athletes.',
  invitationMessage:
    '{{coachName}} has invited you to connect with an athlete profile they manage.',
  loginRequired: 'You need to log in to accept this invitation.',
  accept: 'Accept Connection',
  loginAndAccept: 'Log in to Accept',
  decline: 'Decline',
  accepting: 'Accepting...',
  goToLogin: 'Go to Login',
  viewConnections: 'View My Connections',
};
