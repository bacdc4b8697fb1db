/** For the ratings from 1 to 5. A high soreness or stress is bad, the others are good. */
export const EMOJI_SETS = {
  mood: ['😔', '😕', '😐', '🙂', '😊'],
  energy: ['😴', '💤', '😐', '⚡', '🔥'],
  sleep: ['😫', '😴', '😐', '😌', '😊'],
  soreness: ['💪', '🙂', '😐', '😬', '😣'],
  stress: ['😌', '🙂', '😐', '😰', '😫'],
} as const;

/** A dash where nothing was answered. */
export function emojiForRating(
  set: keyof typeof EMOJI_SETS,
  rating: number | null | undefined,
): string {
  return EMOJI_SETS[set][(rating ?? 0) - 1] ?? '–';
}
