/** Only the browser client has these. */
export const browser = {
  nothingKeptTitle: 'Nothing will be kept',
  nothingKeptMessage:
    'This browser gives Kestrova no storage. You can use the app, but whatever has not reached the server is lost when the page closes.',
  refresh: 'Refresh',
  restingTitle: 'Kestrova is open in another window',
  restingMessage: 'Only one window works at a time, so that nothing gets lost.',
  continueHere: 'Continue here',
  screenNotLoaded: 'This screen could not be loaded',
  languageNotLoaded: 'This language could not be loaded',
  checkConnection: 'Check the connection and try again.',
};
