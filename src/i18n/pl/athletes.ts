export const athletes = {
  addAthlete: 'Dodaj zawodnika',
  editAthlete: 'Edytuj zawodnika',
  noAthletes: 'Nie ma jeszcze zawodników',
  deleteConfirm: 'Na pewno usunąć tego zawodnika?',

  firstName: 'Imię',
  lastName: 'Nazwisko',
  birthDate: 'Data urodzenia',
  gender: 'Płeć',
  weight: 'Waga (kg)',
  height: 'Wzrost (cm)',
  notes: 'Notatki',

  genders: { male: 'Mężczyzna', female: 'Kobieta', other: 'Inna' },
  socialPlatforms: {
    instagram: 'Instagram',
    facebook: 'Facebook',
    twitter: 'X (Twitter)',
    tiktok: 'TikTok',
    youtube: 'YouTube',
    strava: 'Strava',
    linkedin: 'LinkedIn',
    website: 'Strona WWW',
  },
  changePhoto: 'Zmień zdjęcie',
  takePhoto: 'Zrób zdjęcie',
  chooseFromLibrary: 'Wybierz z galerii',
};
