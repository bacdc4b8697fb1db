export const share = { types: { athlete: 'Athlete', event: 'Event', team: 'Team' } };
