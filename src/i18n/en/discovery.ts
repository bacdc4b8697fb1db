export const discovery = {
  bannerTitle: '{{count}} athlete profile(s) found',
  bannerTitle_one: '1 athlete profile found',
  bannerTitle_other: '{{count}} athlete profiles found',
  bannerSubtitle: 'Matched by your email. Tap to view.',
  bannerAccessibility: '{{count}} athlete profiles discovered. Tap to manage connections.',
  bannerAccessibility_one: '1 athlete profile discovered. Tap to manage connections.',
  bannerAccessibility_other: '{{count}} athlete profiles discovered. Tap to manage connections.',
  bannerHint: 'Opens your connections',
};
