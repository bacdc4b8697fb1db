export const share = { types: { athlete: 'Athlet', event: 'Termin', team: 'Team' } };
