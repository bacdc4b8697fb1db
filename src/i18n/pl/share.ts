export const share = { types: { athlete: 'Zawodnik', event: 'Wydarzenie', team: 'Drużyna' } };
