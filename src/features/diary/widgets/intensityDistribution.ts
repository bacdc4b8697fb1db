import type { DiaryActivity } from '../model/diaryActivity';
import { readNumber } from '../model/sumNumbers';

type Effort = 'easy' | 'moderate' | 'hard';

export interface IntensityDistribution {
  /** Whole percent of the time, which add up to 100. */
  shares: Record<Effort, number>;
  follows8020Rule: boolean;
  recommendation: 'balanced' | 'increase_easy' | 'too_easy';
}

const USUAL_EFFORT = 5;

/** Null without any time. */
export function intensityDistribution(
  activities: readonly DiaryActivity[],
): IntensityDistribution | null {
  const minutes = { easy: 0, moderate: 0, hard: 0 };
  for (const { duration_minutes, intensity } of activities) {
    minutes[effortOf(intensity || USUAL_EFFORT)] += readNumber(duration_minutes);
  }
  const total = minutes.easy + minutes.moderate + minutes.hard;
  if (total === 0) return null;
  const easy = Math.round((minutes.easy / total) * 100);
  // Two halves would both go up, and leave less than nothing for the hard part.
  const moderate = Math.min(Math.round((minutes.moderate / total) * 100), 100 - easy);
  const recommendation = easy < 75 ? 'increase_easy' : easy > 85 ? 'too_easy' : 'balanced';
  return {
    shares: { easy, moderate, hard: 100 - easy - moderate },
    follows8020Rule: easy >= 75,
    recommendation,
  };
}

function effortOf(intensity: number): Effort {
  if (intensity <= 4) return 'easy';
  return intensity <= 7 ? 'moderate' : 'hard';
}
