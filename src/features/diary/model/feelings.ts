/** How somebody felt that day, in the order in which it is told; `set` names the faces. */
export const FEELINGS = [
  { set: 'mood', field: 'mood', label: 'diary.mood' },
  { set: 'energy', field: 'energy_level', label: 'diary.energyLevel' },
  { set: 'sleep', field: 'sleep_quality', label: 'diary.sleepQuality' },
  { set: 'soreness', field: 'muscle_soreness', label: 'diary.muscleSoreness' },
  { set: 'stress', field: 'stress_level', label: 'diary.stressLevel' },
] as const;
