export const shootingTiming = {
  shootingTimingAnalysis: 'Shooting Timing Analysis',
  avgSplit: 'Avg Split',
  fastest: 'Fastest',
  slowest: 'Slowest',
  rhythmScore: 'Rhythm Score',
  needsFourShotToShotSplits: 'Needs 4 shot-to-shot splits',
  shotToShotCount_one: '{{count}} shot-to-shot split',
  shotToShotCount_other: '{{count}} shot-to-shot splits',
  shotToShotOnly: 'Between shots only — the time to the first shot is measured separately, below.',
  noShotToShotInterval: 'No interval between two shots was timed',
  builtFromShotToShot:
    'Built from the intervals between shots only. Time to the first shot is right below.',
  timeToFirstShot: 'Time to First Shot',
  firstShotsCount_one: '{{count}} first shot',
  firstShotsCount_other: '{{count}} first shots',
  needsThreeFirstShots: 'Needs 3 timed first shots',
  firstShotExplainer:
    'From the start signal to the first shot: getting into position, settling, aiming. A different thing from the interval between two shots, so it is measured on its own and never counted in the rhythm score.',
  fromStart: 'From start',
  scoredPerStance:
    'Scored per stance: prone and standing have different cadences, so one score over both would measure the gap between them.',
  rhythm: {
    excellent: 'Excellent',
    good: 'Good',
    moderate: 'Moderate',
    inconsistent: 'Inconsistent',
  },
  // Both stand in the sentence below.
  consistent: 'consistent',
  inconsistent: 'variable',
  consistencyDesc: 'Your shooting rhythm is {{quality}}',
  shotTimingByPosition: 'Shot Timing by Position',
  fast: 'Fast',
  slow: 'Slow',
  optimalPace: 'Optimal Pace',
  yourOptimalRange: 'Your optimal range',
  accuracyByPace: 'Accuracy',
  inRange: 'In Range',
  outsideRange: 'Outside',
  progress30Days: '30-Day Progress',
  trend: { improving: 'Improving', declining: 'Declining', stable: 'Stable' },
  splitChange: 'Split Change',
  rhythmChange: 'Rhythm Change',
  timingInsights: 'Timing Insights',
  insights: {
    excellentRhythm: 'Excellent {{stance}} Rhythm',
    excellentRhythmDesc:
      'Your {{stance}} timing consistency is outstanding ({{score}}/100, from {{n}} shot-to-shot splits). This is a major competitive advantage.',
    inconsistentRhythm: 'Inconsistent {{stance}} Timing',
    inconsistentRhythmDesc:
      'Your {{stance}} shot-to-shot splits vary significantly (CV: {{cv}}%, from {{n}} of them). Work on developing a consistent rhythm. Time to the first shot is not counted here.',
    rushing: 'Accelerating Through Session',
    rushingDesc:
      'You tend to speed up by {{change}}ms towards the end. Focus on maintaining consistent tempo.',
    fifthShotRushing: '5th Shot Rushing',
    fifthShotRushingDesc:
      'Your 5th shot is {{faster}}ms faster than the shots before it, with only {{accuracy}}% accuracy. Slow down on the final shot.',
    firstShotSlower: 'Slower to the First Shot',
    firstShotSlowerDesc:
      'Your time to the first shot is {{slower}}ms longer than a month ago. That is the mount and the settle, measured on its own.',
    optimalPaceFound: 'Optimal Pace Identified',
    optimalPaceFoundDesc:
      'You shoot {{diff}}% better at {{min}}-{{max}}s pace. Train to stay in this tempo zone.',
    timingImproving: 'Timing Improving',
    timingImprovingDesc_one:
      'Your rhythm consistency has improved by {{count}} point over the last 30 days.',
    timingImprovingDesc_other:
      'Your rhythm consistency has improved by {{count}} points over the last 30 days.',
    timingDeclining: 'Timing Declining',
    timingDecliningDesc: 'Your timing consistency has decreased recently. Focus on rhythm drills.',
  },
};
