export const athletes = {
  addAthlete: 'Ajouter un athlète',
  editAthlete: 'Modifier l’athlète',
  noAthletes: 'Pas encore d’athlète',
  deleteConfirm: 'Voulez-vous vraiment supprimer cet athlète ?',

  firstName: 'Prénom',
  lastName: 'Nom',
  birthDate: 'Date de naissance',
  gender: 'Sexe',
  weight: 'Poids (kg)',
  height: 'Taille (cm)',
  notes: 'Notes',

  genders: { male: 'Homme', female: 'Femme', other: 'Autre' },
  socialPlatforms: {
    instagram: 'Instagram',
    facebook: 'Facebook',
    twitter: 'X (Twitter)',
    tiktok: 'TikTok',
    youtube: 'YouTube',
    strava: 'Strava',
    linkedin: 'LinkedIn',
    website: 'Site web',
  },
  changePhoto: 'Changer la photo',
  takePhoto: 'Prendre une photo',
  chooseFromLibrary: 'Choisir dans la galerie',
};
