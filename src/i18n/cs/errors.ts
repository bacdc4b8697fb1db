export const errors = {
  title: 'Něco se pokazilo',
  message:
    'V aplikaci došlo k neočekávané chybě a akci se nepodařilo dokončit. Zkuste to znovu. Pokud potíže trvají, aplikaci restartujte.',
  screen: 'Obrazovka',
  screenError: 'Tato obrazovka přestala fungovat',
  screenErrorMessage:
    'Na této obrazovce došlo k chybě. Zkuste to znovu, nebo se vraťte zpět a pokračujte jinde v aplikaci.',
  details: 'Podrobnosti',
  tryAgain: 'Zkusit znovu',
};
