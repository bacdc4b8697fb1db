export const auth = {
  sessionExpired: 'Přihlášení vypršelo. Přihlaste se prosím znovu.',
  sessionExpiredTitle: 'Přihlášení vypršelo',
  sessionExpiredUnsaved_one:
    'Přihlášení vypršelo. Máte 1 neodeslanou změnu, která se synchronizuje, až se znovu přihlásíte.\n\nPro pokračování se přihlaste.',
  sessionExpiredUnsaved_few:
    'Přihlášení vypršelo. Máte {{count}} neodeslané změny, které se synchronizují, až se znovu přihlásíte.\n\nPro pokračování se přihlaste.',
  sessionExpiredUnsaved_other:
    'Přihlášení vypršelo. Máte {{count}} neodeslaných změn, které se synchronizují, až se znovu přihlásíte.\n\nPro pokračování se přihlaste.',
};
