/** How somebody felt that day, in the order in which it is told; `set` names the faces, the ends are 1 and 5. */
export const FEELINGS = [
  {
    set: 'mood',
    field: 'mood',
    label: 'diary.mood',
    lowest: 'diary.bad',
    highest: 'diary.great',
  },
  {
    set: 'energy',
    field: 'energy_level',
    label: 'diary.energyLevel',
    lowest: 'diary.low',
    highest: 'diary.high',
  },
  {
    set: 'sleep',
    field: 'sleep_quality',
    label: 'diary.sleepQuality',
    lowest: 'diary.poor',
    highest: 'diary.great',
  },
  {
    set: 'soreness',
    field: 'muscle_soreness',
    label: 'diary.muscleSoreness',
    lowest: 'diary.none',
    highest: 'diary.severe',
  },
  {
    set: 'stress',
    field: 'stress_level',
    label: 'diary.stressLevel',
    lowest: 'diary.calm',
    highest: 'diary.stressed',
  },
] as const;

const [mood, energy, sleep, soreness, stress] = FEELINGS;
/** The order in which the morning asks: the night comes first. */
export const MORNING_FEELINGS = [sleep, energy, soreness, stress, mood] as const;
