/** What the log of a planned session and its diary entry both tell: the log's fields, and what the diary calls them. */
export const diaryFigures = {
  actual_duration_minutes: 'duration_minutes',
  actual_distance_km: 'distance_km',
  rpe: 'intensity',
} as const;
