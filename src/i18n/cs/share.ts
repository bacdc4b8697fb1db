export const share = { types: { athlete: 'Sportovec', event: 'Akce', team: 'Tým' } };
