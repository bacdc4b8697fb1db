export const share = { types: { athlete: 'Athlète', event: 'Événement', team: 'Équipe' } };
