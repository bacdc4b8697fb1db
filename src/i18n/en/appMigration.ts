export const appMigration = {
  title: 'Install from Google Play',
  explanation:
    'Kestrova now gets its updates from Google Play. This copy was installed another way and can no longer be updated.',
  uninstallFirst:
    'Uninstall Kestrova first, then install it from Google Play. Everything you have synced is on your account and comes back when you sign in.',
  openPlayStore: 'Open Google Play',
  pendingWarning_one:
    '1 change has not reached the server yet. Send it before you uninstall — uninstalling would lose it.',
  pendingWarning_other:
    '{{count}} changes have not reached the server yet. Send them before you uninstall — uninstalling would lose them.',
  syncNow: 'Sync now',
  syncFailed: 'Sync failed. Nothing was lost, please try again.',
  offline: 'You are offline. Go online to send your changes.',
};
