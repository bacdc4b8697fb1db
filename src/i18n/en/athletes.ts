export const athletes = {
  addAthlete: 'Add Athlete',
  editAthlete: 'Edit Athlete',
  noAthletes: 'No athletes yet',
  deleteConfirm: 'Are you sure you want to delete this athlete?',

  firstName: 'First name',
  lastName: 'Last name',
  birthDate: 'Date of birth',
  gender: 'Gender',
  weight: 'Weight (kg)',
  height: 'Height (cm)',
  notes: 'Notes',

  genders: { male: 'Male', female: 'Female', other: 'Other' },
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
  changePhoto: 'Change Photo',
  takePhoto: 'Take Photo',
  chooseFromLibrary: 'Choose from Library',
};
