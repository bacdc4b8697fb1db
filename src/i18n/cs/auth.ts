export const auth = {
  login: 'Přihlásit se',
  logout: 'Odhlásit se',
  email: 'E-mail',
  password: 'Heslo',
  tagline: 'Přehled o tréninku a střelbě',
  logoutWithPendingTitle: 'Přijdete o neodeslané změny',
  logoutAnyway: 'Odhlásit se a změny zahodit',
  sessionExpired: 'Přihlášení vypršelo. Přihlaste se prosím znovu.',
  sessionExpiredTitle: 'Přihlášení vypršelo',
  sessionExpiredUnsaved_one:
    'Přihlášení vypršelo. Máte 1 neodeslanou změnu, která se synchronizuje, až se znovu přihlásíte.\n\nPro pokračování se přihlaste.',
  sessionExpiredUnsaved_few:
    'Přihlášení vypršelo. Máte {{count}} neodeslané změny, které se synchronizují, až se znovu přihlásíte.\n\nPro pokračování se přihlaste.',
  sessionExpiredUnsaved_other:
    'Přihlášení vypršelo. Máte {{count}} neodeslaných změn, které se synchronizují, až se znovu přihlásíte.\n\nPro pokračování se přihlaste.',
};
