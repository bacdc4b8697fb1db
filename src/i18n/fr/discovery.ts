export const discovery = {
  bannerTitle: 'Profils d’athlète trouvés : {{count}}',
  bannerTitle_one: '{{count}} profil d’athlète trouvé',
  bannerTitle_many: '{{count}} de profils d’athlète trouvés',
  bannerTitle_other: '{{count}} profils d’athlète trouvés',
  bannerSubtitle: 'D’après votre adresse e-mail. Toucher pour voir.',
  bannerAccessibility:
    'Profils d’athlète trouvés : {{count}}. Toucher pour gérer vos profils reliés.',
  bannerAccessibility_one:
    '{{count}} profil d’athlète trouvé. Toucher pour gérer vos profils reliés.',
  bannerAccessibility_many:
    '{{count}} de profils d’athlète trouvés. Toucher pour gérer vos profils reliés.',
  bannerAccessibility_other:
    '{{count}} profils d’athlète trouvés. Toucher pour gérer vos profils reliés.',
  bannerHint: 'Ouvre vos profils reliés',
};
