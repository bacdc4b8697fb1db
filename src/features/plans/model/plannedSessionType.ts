/** Category by category, as the picker shows them. */
export const ALL_SESSION_TYPES = [
  'endurance_lsd',
  'endurance_tempo',
  'endurance_interval',
  'endurance_hill',
  'shooting_dry',
  'shooting_calm',
  'shooting_combined',
  'shooting_race_sim',
  'shooting_slow_fire',
  'shooting_fast_fire',
  'strength_general',
  'strength_core',
  'strength_specific',
  'strength_plyo',
  'technical_ski',
  'technical_shooting',
  'technical_transition',
  'integrated_ski_shoot',
  'recovery_active',
  'recovery_rest',
  'recovery_mobility',
  'race',
  'test',
  'other',
] as const;

export type PlannedSessionType = (typeof ALL_SESSION_TYPES)[number];
