export const shootingTiming = {
  shootingTimingAnalysis: 'Schießzeiten',
  avgSplit: 'Ø Intervall',
  fastest: 'Kürzestes',
  slowest: 'Längstes',
  rhythmScore: 'Rhythmuswert',
  needsFourShotToShotSplits: 'Erst ab 4 Intervallen zwischen Schüssen',
  shotToShotCount_one: '{{count}} Intervall zwischen Schüssen',
  shotToShotCount_other: '{{count}} Intervalle zwischen Schüssen',
  shotToShotOnly:
    'Nur die Zeit zwischen den Schüssen. Die Zeit bis zum ersten Schuss wird getrennt gemessen und steht weiter unten.',
  noShotToShotInterval: 'Keine Zeit zwischen zwei Schüssen gemessen',
  builtFromShotToShot:
    'Nur aus den Intervallen zwischen den Schüssen. Die Zeit bis zum ersten Schuss steht gleich darunter.',
  timeToFirstShot: 'Zeit bis zum ersten Schuss',
  firstShotsCount_one: '{{count}} erster Schuss',
  firstShotsCount_other: '{{count}} erste Schüsse',
  needsThreeFirstShots: 'Erst ab 3 gemessenen ersten Schüssen',
  firstShotExplainer:
    'Vom Startsignal bis zum ersten Schuss: in Anschlag gehen, ruhig werden, zielen. Das ist etwas anderes als das Intervall zwischen zwei Schüssen, wird deshalb getrennt gemessen und zählt nie zum Rhythmuswert.',
  fromStart: 'Ab Start',
  scoredPerStance:
    'Jeder Anschlag hat seinen eigenen Wert: Liegend und stehend schießt man in anderem Takt, ein gemeinsamer Wert würde nur den Unterschied messen.',
  rhythm: {
    excellent: 'Ausgezeichnet',
    good: 'Gut',
    moderate: 'Mittel',
    inconsistent: 'Unruhig',
  },
  consistent: 'gleichmäßig',
  inconsistent: 'ungleichmäßig',
  consistencyDesc: 'Ihr Schießrhythmus ist {{quality}}',
  shotTimingByPosition: 'Zeiten nach Schuss',
  fast: 'Schnell',
  slow: 'Langsam',
  optimalPace: 'Ideales Tempo',
  yourOptimalRange: 'Ihr idealer Bereich',
  accuracyByPace: 'Trefferquote',
  inRange: 'Im Bereich',
  outsideRange: 'Außerhalb',
  progress30Days: 'Letzte 30 Tage',
  trend: { improving: 'Besser', declining: 'Schwächer', stable: 'Stabil' },
  splitChange: 'Änderung Intervall',
  rhythmChange: 'Änderung Rhythmus',
  timingInsights: 'Erkenntnisse zum Tempo',
  insights: {
    excellentRhythm: '{{stance}}: ausgezeichneter Rhythmus',
    excellentRhythmDesc:
      '{{stance}} schießen Sie sehr gleichmäßig ({{score}}/100, Intervalle zwischen Schüssen: {{n}}). Das ist im Wettkampf ein großer Vorteil.',
    inconsistentRhythm: '{{stance}}: unruhiger Rhythmus',
    inconsistentRhythmDesc:
      '{{stance}} schwanken Ihre Zeiten zwischen den Schüssen stark (CV: {{cv}} %, Intervalle: {{n}}). Arbeiten Sie an einem gleichmäßigen Rhythmus. Die Zeit bis zum ersten Schuss zählt hier nicht mit.',
    rushing: 'Gegen Ende schneller',
    rushingDesc:
      'Gegen Ende werden Sie um {{change}} ms schneller. Achten Sie auf gleichmäßiges Tempo.',
    fifthShotRushing: 'Überhasteter fünfter Schuss',
    fifthShotRushingDesc:
      'Ihr fünfter Schuss kommt {{faster}} ms schneller als die davor, bei nur {{accuracy}} % Trefferquote. Nehmen Sie sich für den letzten Schuss Zeit.',
    firstShotSlower: 'Später zum ersten Schuss',
    firstShotSlowerDesc:
      'Bis zum ersten Schuss brauchen Sie {{slower}} ms länger als vor einem Monat. Gemeint ist die Zeit, um in Anschlag zu gehen und ruhig zu werden.',
    optimalPaceFound: 'Ideales Tempo gefunden',
    optimalPaceFoundDesc:
      'Bei {{min}}–{{max}} s pro Schuss liegt Ihre Trefferquote um {{diff}} Prozentpunkte höher. Üben Sie, in diesem Tempo zu bleiben.',
    timingImproving: 'Rhythmus wird besser',
    timingImprovingDesc_one:
      'Ihr Rhythmuswert ist in den letzten 30 Tagen um {{count}} Punkt gestiegen.',
    timingImprovingDesc_other:
      'Ihr Rhythmuswert ist in den letzten 30 Tagen um {{count}} Punkte gestiegen.',
    timingDeclining: 'Rhythmus wird unruhiger',
    timingDecliningDesc:
      'Ihr Rhythmus war zuletzt weniger gleichmäßig. Bauen Sie Rhythmusübungen ein.',
  },
};
