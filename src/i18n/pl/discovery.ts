export const discovery = {
  bannerTitle: 'Znalezione profile zawodników: {{count}}',
  bannerTitle_one: 'Znaleziono {{count}} profil zawodnika',
  bannerTitle_few: 'Znaleziono {{count}} profile zawodników',
  bannerTitle_many: 'Znaleziono {{count}} profili zawodników',
  bannerTitle_other: 'Znaleziono {{count}} profilu zawodnika',
  bannerSubtitle: 'Na podstawie Twojego e-maila. Dotknij, aby zobaczyć.',
  bannerAccessibility:
    'Znalezione profile zawodników: {{count}}. Dotknij, aby przejść do połączeń.',
  bannerAccessibility_one:
    'Znaleziono {{count}} profil zawodnika. Dotknij, aby przejść do połączeń.',
  bannerAccessibility_few:
    'Znaleziono {{count}} profile zawodników. Dotknij, aby przejść do połączeń.',
  bannerAccessibility_many:
    'Znaleziono {{count}} profili zawodników. Dotknij, aby przejść do połączeń.',
  bannerAccessibility_other:
    'Znaleziono {{count}} profilu zawodnika. Dotknij, aby przejść do połączeń.',
  bannerHint: 'Otwiera Twoje połączenia',
};
