export const exportTexts = {
  networkFailed:
    'Server není dostupný. Zkontrolujte připojení a zkuste to znovu, nic se neztratilo.',
  failed: 'Export se nezdařil',
  rateLimited: 'Příliš mnoho požadavků. Chvíli počkejte a zkuste to znovu.',
  notAuthenticated: 'Nejdřív se přihlaste',
  noSessions: 'Žádná střelba nenalezena',
  noAthletes: 'V této akci nejsou žádní sportovci',
  downloadFailed: 'Stažení se nezdařilo',
  emptyFile: 'Stažený soubor je prázdný',
  noDownloadUrl: 'Server neposlal odkaz ke stažení',
  linkExpired: 'Platnost odkazu na PDF vypršela. Zkuste to znovu.',
  unknownError: 'Neznámá chyba',
};
