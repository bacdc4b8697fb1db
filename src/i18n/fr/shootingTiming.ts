export const shootingTiming = {
  shootingTimingAnalysis: 'Analyse des temps de tir',
  avgSplit: 'Temps moyen',
  fastest: 'Plus rapide',
  slowest: 'Plus lent',
  rhythmScore: 'Note de rythme',
  needsFourShotToShotSplits: 'Il faut 4 intervalles entre balles',
  shotToShotCount_one: '{{count}} intervalle entre balles',
  shotToShotCount_many: '{{count}} d’intervalles entre balles',
  shotToShotCount_other: '{{count}} intervalles entre balles',
  shotToShotOnly:
    'Entre les balles seulement. Le temps jusqu’à la première balle est mesuré à part, plus bas.',
  noShotToShotInterval: 'Aucun intervalle entre deux balles n’a été mesuré',
  builtFromShotToShot:
    'Calculé d’après les seuls intervalles entre balles. Le temps jusqu’à la première balle est juste en dessous.',
  timeToFirstShot: 'Temps jusqu’à la première balle',
  firstShotsCount_one: '{{count}} première balle',
  firstShotsCount_many: '{{count}} de premières balles',
  firstShotsCount_other: '{{count}} premières balles',
  needsThreeFirstShots: 'Il faut 3 premières balles chronométrées',
  firstShotExplainer:
    'Du signal de départ à la première balle : se mettre en place, se stabiliser, viser. Ce n’est pas l’intervalle entre deux balles : ce temps est mesuré à part et ne compte jamais dans la note de rythme.',
  fromStart: 'Du départ',
  scoredPerStance:
    'Une note par position : on ne tire pas à la même cadence couché et debout, une note commune ne mesurerait que cet écart.',
  rhythm: {
    excellent: 'Excellent',
    good: 'Bon',
    moderate: 'Moyen',
    inconsistent: 'Irrégulier',
  },
  consistent: 'régulier',
  inconsistent: 'irrégulier',
  consistencyDesc: 'Votre rythme de tir est {{quality}}',
  shotTimingByPosition: 'Temps par balle',
  fast: 'Rapide',
  slow: 'Lente',
  optimalPace: 'Cadence idéale',
  yourOptimalRange: 'Votre plage idéale',
  accuracyByPace: 'Réussite',
  inRange: 'Dans la plage',
  outsideRange: 'En dehors',
  progress30Days: '30 derniers jours',
  trend: { improving: 'En progrès', declining: 'En baisse', stable: 'Stable' },
  splitChange: 'Évolution du temps',
  rhythmChange: 'Évolution du rythme',
  timingInsights: 'Constats sur le rythme',
  insights: {
    excellentRhythm: '{{stance}} : excellent rythme',
    excellentRhythmDesc:
      '{{stance}}, vous tirez à un rythme très régulier ({{score}}/100, intervalles entre balles : {{n}}). C’est un vrai avantage en course.',
    inconsistentRhythm: '{{stance}} : rythme irrégulier',
    inconsistentRhythmDesc:
      '{{stance}}, vos temps entre balles varient beaucoup (CV : {{cv}} %, intervalles : {{n}}). Travaillez un rythme régulier. Le temps jusqu’à la première balle ne compte pas ici.',
    rushing: 'Accélération en fin de séance',
    rushingDesc: 'Vous accélérez de {{change}} ms vers la fin. Gardez une cadence régulière.',
    fifthShotRushing: 'Cinquième balle précipitée',
    fifthShotRushingDesc:
      'La cinquième balle part {{faster}} ms plus vite que les précédentes, avec seulement {{accuracy}} % de réussite. Prenez votre temps sur la dernière.',
    firstShotSlower: 'Première balle plus tardive',
    firstShotSlowerDesc:
      'Il vous faut {{slower}} ms de plus qu’il y a un mois jusqu’à la première balle. C’est le temps de mise en place, mesuré à part.',
    optimalPaceFound: 'Cadence idéale trouvée',
    optimalPaceFoundDesc:
      'Entre {{min}} et {{max}} s par balle, votre réussite monte de {{diff}} points. Entraînez-vous à garder cette cadence.',
    timingImproving: 'Rythme en progrès',
    timingImprovingDesc_one:
      'Votre note de rythme a progressé de {{count}} point sur les 30 derniers jours.',
    timingImprovingDesc_many:
      'Votre note de rythme a progressé de {{count}} de points sur les 30 derniers jours.',
    timingImprovingDesc_other:
      'Votre note de rythme a progressé de {{count}} points sur les 30 derniers jours.',
    timingDeclining: 'Rythme en baisse',
    timingDecliningDesc:
      'Votre rythme est moins régulier ces derniers temps. Faites des exercices de rythme.',
  },
};
