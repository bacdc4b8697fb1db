export const shootingTiming = {
  shootingTimingAnalysis: 'Analiza czasu strzelania',
  avgSplit: 'Śr. odstęp',
  fastest: 'Najszybszy',
  slowest: 'Najwolniejszy',
  rhythmScore: 'Ocena rytmu',
  needsFourShotToShotSplits: 'Potrzebne są 4 odstępy między strzałami',
  shotToShotCount: 'odstępy między strzałami: {{n}}',
  shotToShotOnly:
    'Tylko czas między strzałami. Czas do pierwszego strzału jest mierzony osobno i podany niżej.',
  noShotToShotInterval: 'Nie zmierzono żadnego odstępu między strzałami',
  builtFromShotToShot:
    'Liczone tylko z odstępów między strzałami. Czas do pierwszego strzału jest tuż niżej.',
  timeToFirstShot: 'Czas do pierwszego strzału',
  firstShotsCount: 'pierwsze strzały: {{n}}',
  needsThreeFirstShots: 'Potrzebne są 3 pierwsze strzały z czasem',
  firstShotExplainer:
    'Od sygnału startu do pierwszego strzału: przyjęcie pozycji, uspokojenie, celowanie. To co innego niż odstęp między strzałami, dlatego jest mierzone osobno i nie wlicza się do oceny rytmu.',
  fromStart: 'Od startu',
  scoredPerStance:
    'Każda pozycja ma własną ocenę: leżąc i stojąc strzela się w innym tempie, a wspólna ocena pokazałaby tylko różnicę między nimi.',
  rhythm: {
    excellent: 'Świetny',
    good: 'Dobry',
    moderate: 'Przeciętny',
    inconsistent: 'Nierówny',
  },
  consistent: 'równy',
  inconsistent: 'nierówny',
  consistencyDesc: 'Rytm strzelania jest {{quality}}',
  shotTimingByPosition: 'Czas kolejnych strzałów',
  fast: 'Szybki',
  slow: 'Wolny',
  optimalPace: 'Optymalne tempo',
  yourOptimalRange: 'Optymalny zakres',
  accuracyByPace: 'Skuteczność',
  inRange: 'W zakresie',
  outsideRange: 'Poza',
  progress30Days: 'Ostatnie 30 dni',
  trend: { improving: 'Poprawa', declining: 'Spadek', stable: 'Bez zmian' },
  splitChange: 'Zmiana odstępu',
  rhythmChange: 'Zmiana rytmu',
  timingInsights: 'Wnioski o tempie',
  insights: {
    excellentRhythm: '{{stance}}: świetny rytm',
    excellentRhythmDesc:
      '{{stance}}: rytm bardzo równy ({{score}}/100, odstępy między strzałami: {{n}}). W zawodach to duży atut.',
    inconsistentRhythm: '{{stance}}: nierówny rytm',
    inconsistentRhythmDesc:
      '{{stance}}: odstępy między strzałami mocno się różnią (CV: {{cv}}%, odstępy: {{n}}). Pracuj nad równym rytmem. Czas do pierwszego strzału się tu nie liczy.',
    rushing: 'Coraz szybciej pod koniec',
    rushingDesc:
      'Pod koniec strzelania tempo rośnie o {{change}} ms. Staraj się trzymać równe tempo.',
    fifthShotRushing: 'Pośpieszny piąty strzał',
    fifthShotRushingDesc:
      'Piąty strzał pada o {{faster}} ms szybciej niż poprzednie, a skuteczność to tylko {{accuracy}}%. Zwolnij przy ostatnim strzale.',
    firstShotSlower: 'Wolniej do pierwszego strzału',
    firstShotSlowerDesc:
      'Czas do pierwszego strzału jest o {{slower}} ms dłuższy niż miesiąc temu. Chodzi o przyjęcie pozycji i uspokojenie, mierzone osobno.',
    optimalPaceFound: 'Znamy optymalne tempo',
    optimalPaceFoundDesc:
      'W tempie {{min}}–{{max}} s skuteczność jest o {{diff}} p.p. wyższa. Ćwicz trzymanie tego tempa.',
    timingImproving: 'Coraz lepszy rytm',
    timingImprovingDesc: 'Ocena rytmu wzrosła w ostatnich 30 dniach (punkty: +{{consistency}}).',
    timingDeclining: 'Coraz słabszy rytm',
    timingDecliningDesc: 'Rytm jest ostatnio mniej równy. Dodaj ćwiczenia rytmu.',
  },
};
