export const discovery = {
  bannerTitle: 'Nalezené profily sportovců: {{count}}',
  bannerTitle_one: 'Našli jsme 1 profil sportovce',
  bannerTitle_few: 'Našli jsme {{count}} profily sportovců',
  bannerTitle_other: 'Našli jsme {{count}} profilů sportovců',
  bannerSubtitle: 'Podle vašeho e-mailu. Klepněte a podívejte se.',
  bannerAccessibility: 'Nalezené profily sportovců: {{count}}. Klepnutím přejdete na propojení.',
  bannerAccessibility_one: 'Našli jsme 1 profil sportovce. Klepnutím přejdete na propojení.',
  bannerAccessibility_few:
    'Našli jsme {{count}} profily sportovců. Klepnutím přejdete na propojení.',
  bannerAccessibility_other:
    'Našli jsme {{count}} profilů sportovců. Klepnutím přejdete na propojení.',
  bannerHint: 'Otevře vaše propojení',
};
