export const connectionAccept = {
  title: 'Pozvánka k propojení',
  invalidToken: 'Tento odkaz není platný, nebo už vypršel.',
  invitationNotFound: 'Tato pozvánka neexistuje.',
  offlineError: 'K přijetí pozvánky je potřeba internet.',
  acceptFailed: 'Přijetí se nepodařilo. Zkuste to znovu.',
  success: 'Propojeno',
  successMessage: 'Propojeno: {{name}}. Teď vidíte svá tréninková data a statistiky.',
  takesHome:
    'Na kartě „Domů“ pak bude profil, který vede {{coachName}}. Váš vlastní „{{name}}“ zůstane se všemi záznamy mezi sportovci. Zpět na „Domů“ ho vrátíte v Nastavení: „Moje propojení“ a tam „Zrušit propojení“.',
  earlierProfile:
    'Vaše dřívější záznamy zůstávají ve vašem vlastním profilu „{{name}}“. Najdete ho mezi sportovci.',
  invitationMessage: '{{coachName}} vás zve k propojení s profilem sportovce.',
  loginRequired: 'Pozvánku můžete přijmout po přihlášení.',
  accept: 'Přijmout propojení',
  loginAndAccept: 'Přihlásit se a přijmout',
  decline: 'Odmítnout',
  accepting: 'Přijímáme…',
  goToLogin: 'Přejít k přihlášení',
  viewConnections: 'Zobrazit moje propojení',
};
