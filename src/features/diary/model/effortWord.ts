const words = ['easy', 'light', 'moderate', 'hard', 'max'] as const;

/** For an effort from 1 to 10, planned or felt: one word for each two of them. */
export const effortWordKey = (effort: number) =>
  `diary.intensityRange.${words[Math.min(Math.max(Math.ceil(effort / 2), 1), 5) - 1]!}` as const;
