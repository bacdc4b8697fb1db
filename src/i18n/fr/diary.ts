export const diary = {
  noEntriesThisMonth: 'Aucune entrée dans le journal ce mois-ci',
  thisMonth: 'Ce mois-ci',
  entriesLabel: 'Entrées',
  entriesLabel_one: 'Entrée',
  entriesLabel_many: 'Entrées',
  entriesLabel_other: 'Entrées',
  planned: 'Prévu',
};
