export const INTENSITY_COLORS = {
  easy: '#10B981',
  moderate: '#3B82F6',
  hard: '#F59E0B',
  veryHard: '#F97316',
  max: '#EF4444',
};

export type IntensityLevel = keyof typeof INTENSITY_COLORS;

const upperBounds: [rpe: number, level: IntensityLevel][] = [
  [2, 'easy'],
  [4, 'moderate'],
  [6, 'hard'],
  [8, 'veryHard'],
];

/** Of an effort from 1 to 10; null without one. */
export function rpeToIntensityLevel(rpe: number | null | undefined): IntensityLevel | null {
  if (rpe == null) return null;
  return upperBounds.find(([bound]) => rpe <= bound)?.[1] ?? 'max';
}

export const intensityLevelLabelKey = (level: IntensityLevel) =>
  `trainingPlans.intensityLevels.${level}` as const;

/** A planned effort of 6 is "Hard". */
export const plannedEffortKey = (rpe: number) => intensityLevelLabelKey(rpeToIntensityLevel(rpe)!);
