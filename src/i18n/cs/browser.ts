/** Only the browser client has these. */
export const browser = {
  refresh: 'Obnovit',
  restingTitle: 'Kestrova je otevřená v jiném okně',
  restingMessage: 'Pracuje vždy jen jedno okno, aby se nic neztratilo.',
  continueHere: 'Pokračovat tady',
  screenNotLoaded: 'Tuto obrazovku se nepodařilo načíst',
  languageNotLoaded: 'Tento jazyk se nepodařilo načíst',
  checkConnection: 'Zkontrolujte připojení a zkuste to znovu.',
};
