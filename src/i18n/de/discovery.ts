export const discovery = {
  bannerTitle: 'Gefundene Athletenprofile: {{count}}',
  bannerTitle_one: '1 Athletenprofil gefunden',
  bannerTitle_other: '{{count}} Athletenprofile gefunden',
  bannerSubtitle: 'Passend zu Ihrer E-Mail-Adresse. Zum Ansehen tippen.',
  bannerAccessibility:
    'Gefundene Athletenprofile: {{count}}. Tippen, um zu den Verbindungen zu gehen.',
  bannerAccessibility_one: '1 Athletenprofil gefunden. Tippen, um zu den Verbindungen zu gehen.',
  bannerAccessibility_other:
    '{{count}} Athletenprofile gefunden. Tippen, um zu den Verbindungen zu gehen.',
  bannerHint: 'Öffnet Ihre Verbindungen',
};
