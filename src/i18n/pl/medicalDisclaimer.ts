export const medicalDisclaimer = {
  title: 'Zastrzeżenie medyczne',
  notMedicalDevice: 'Kestrova NIE jest wyrobem medycznym',
  notMedicalDeviceDescription:
    'Aplikacja nie stawia diagnoz, nie leczy i nie udziela porad zdrowotnych.',
  recoveryScore: {
    title: 'Zastrzeżenie do wyniku gotowości',
    description: 'Wynik gotowości to tylko sugestia, a nie zalecenie lekarskie.',
    points: [
      'Opiera się na ogólnych wskaźnikach kondycji, a nie na badaniach lekarskich',
      'Pomaga planować trening, ale nie zastępuje oceny specjalisty',
      'Dokładność zależy od wpisanych danych i używanych urządzeń',
      'Przed rozpoczęciem nowego programu treningowego zawsze skonsultuj się z lekarzem',
    ],
  },
  cycleTracking: {
    title: 'Zastrzeżenie do śledzenia cyklu',
    description: 'Śledzenie cyklu służy wyłącznie dostosowaniu treningu.',
    warnings: [
      'NIE używaj do wyznaczania dni płodnych ani planowania rodziny',
      'NIE używaj jako metody antykoncepcji',
      'Nie wykrywa ciąży ani chorób',
      'Każdy organizm reaguje inaczej',
    ],
    consultDoctor: 'W sprawach zdrowia zawsze pytaj lekarza.',
  },
  thirdPartyData: {
    title: 'Dane zdrowotne z innych źródeł',
    description: 'Dane zdrowotne zaimportowane z Apple Health lub Health Connect.',
    notice:
      'Nie sprawdzamy dokładności danych z tych źródeł. Zależy ona od używanych urządzeń i aplikacji.',
  },
  seekMedicalAdvice: {
    title: 'Kiedy poradzić się lekarza',
    situations: [
      'Przed rozpoczęciem nowych ćwiczeń lub programu treningowego',
      'Gdy pojawia się ból, dyskomfort lub nietypowe objawy',
      'Przy istniejących chorobach',
      'W ciąży lub gdy ciąża jest możliwa',
      'Przed każdą decyzją o zdrowiu, diagnozie lub leczeniu',
    ],
  },
  emergency: {
    title: 'Nagły przypadek',
    message:
      'Przy bólu w klatce piersiowej, silnej duszności, omdleniu lub innych objawach zagrożenia życia natychmiast odłóż aplikację i wezwij pogotowie.',
  },
  viewFullDisclaimer: 'Zobacz pełne zastrzeżenie',
  learnMore: 'Więcej informacji',
  iUnderstand: 'Rozumiem',
};
