export const athletes = {
  addAthlete: 'Přidat sportovce',
  editAthlete: 'Upravit sportovce',
  noAthletes: 'Zatím žádní sportovci',
  deleteConfirm: 'Opravdu chcete tohoto sportovce smazat?',

  firstName: 'Jméno',
  lastName: 'Příjmení',
  birthDate: 'Datum narození',
  gender: 'Pohlaví',
  weight: 'Hmotnost (kg)',
  height: 'Výška (cm)',
  notes: 'Poznámky',

  genders: { male: 'Muž', female: 'Žena', other: 'Jiné' },
  socialPlatforms: {
    instagram: 'Instagram',
    facebook: 'Facebook',
    twitter: 'X (Twitter)',
    tiktok: 'TikTok',
    youtube: 'YouTube',
    strava: 'Strava',
    linkedin: 'LinkedIn',
    website: 'Web',
  },
  changePhoto: 'Změnit fotku',
  takePhoto: 'Vyfotit',
  chooseFromLibrary: 'Vybrat z galerie',
};
