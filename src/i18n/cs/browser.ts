/** Only the browser client has these. */
export const browser = {
  nothingKeptTitle: 'Nic se neuloží',
  nothingKeptMessage:
    'Tento prohlížeč nedává Kestrově žádné úložiště. Aplikaci můžete používat, ale co se nedostane na server, ztratí se se zavřením stránky.',
  refresh: 'Obnovit',
  restingTitle: 'Kestrova je otevřená v jiném okně',
  restingMessage: 'Pracuje vždy jen jedno okno, aby se nic neztratilo.',
  continueHere: 'Pokračovat tady',
  screenNotLoaded: 'Tuto obrazovku se nepodařilo načíst',
  languageNotLoaded: 'Tento jazyk se nepodařilo načíst',
  checkConnection: 'Zkontrolujte připojení a zkuste to znovu.',
};
