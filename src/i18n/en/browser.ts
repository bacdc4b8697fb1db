/** Only the browser client has these. */
export const browser = {
  refresh: 'Refresh',
  restingTitle: 'Kestrova is open in another window',
  restingMessage: 'Only one window works at a time, so that nothing gets lost.',
  continueHere: 'Continue here',
  screenNotLoaded: 'This screen could not be loaded',
  languageNotLoaded: 'This language could not be loaded',
  checkConnection: 'Check the connection and try again.',
};
