export const athletes = {
  addAthlete: 'Athlet hinzufügen',
  editAthlete: 'Athlet bearbeiten',
  noAthletes: 'Noch keine Athleten',
  deleteConfirm: 'Möchten Sie diesen Athleten wirklich löschen?',

  firstName: 'Vorname',
  lastName: 'Nachname',
  birthDate: 'Geburtsdatum',
  gender: 'Geschlecht',
  weight: 'Gewicht (kg)',
  height: 'Größe (cm)',
  notes: 'Notizen',

  genders: { male: 'Männlich', female: 'Weiblich', other: 'Divers' },
  socialPlatforms: {
    instagram: 'Instagram',
    facebook: 'Facebook',
    twitter: 'X (Twitter)',
    tiktok: 'TikTok',
    youtube: 'YouTube',
    strava: 'Strava',
    linkedin: 'LinkedIn',
    website: 'Website',
  },
  changePhoto: 'Foto ändern',
  takePhoto: 'Foto aufnehmen',
  chooseFromLibrary: 'Aus der Galerie wählen',
};
