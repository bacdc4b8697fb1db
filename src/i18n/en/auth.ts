export const auth = {
  login: 'Login',
  logout: 'Logout',
  email: 'Email',
  password: 'Password',
  tagline: 'Training & Shooting Tracker',
  logoutWithPendingTitle: 'Unsynced changes will be lost',
  logoutAnyway: 'Log out and discard',
  sessionExpired: 'Your session has expired. Please log in again.',
  sessionExpiredTitle: 'Session Expired',
  sessionExpiredUnsaved_one:
    'Your session has expired. You have 1 unsaved change that will be synced after you log in again.\n\nPlease log in to continue.',
  sessionExpiredUnsaved_other:
    'Your session has expired. You have {{count}} unsaved changes that will be synced after you log in again.\n\nPlease log in to continue.',
};
