import type { HrZoneSettings } from '@/features/trainingload/model/hrZoneSettings';

// Where zones 1 to 4 end, in beats per minute. Zone 5 is everything above.

/** What the zone bar shows. */
export const BPM_SLIDER_MIN = 80;
export const BPM_SLIDER_MAX = 220;

export const LIMITED_ZONES = [1, 2, 3, 4] as const;
export type LimitedZone = (typeof LIMITED_ZONES)[number];

type Limits = Pick<HrZoneSettings, 'zone1_max' | 'zone2_max' | 'zone3_max' | 'zone4_max'>;
export type MoveLimit = (limits: Limits, zone: LimitedZone, bpm: number) => Limits;

const limitsOf = ({ zone1_max, zone2_max, zone3_max, zone4_max }: Limits) => [
  zone1_max,
  zone2_max,
  zone3_max,
  zone4_max,
];

export const limitOf = (limits: Limits, zone: LimitedZone) => limitsOf(limits)[zone - 1]!;

/** How far the limit can go without touching its neighbours. */
export function limitBounds(limits: Limits, zone: LimitedZone): { min: number; max: number } {
  const all = limitsOf(limits);
  return {
    min: zone === 1 ? BPM_SLIDER_MIN : all[zone - 2]! + 1,
    max: zone === 4 ? BPM_SLIDER_MAX : all[zone]! - 1,
  };
}

/** Stops at the neighbours. */
export const stopLimit: MoveLimit = (limits, zone, bpm) => {
  const { min, max } = limitBounds(limits, zone);
  return { ...limits, [`zone${zone}_max`]: Math.max(min, Math.min(max, bpm)) };
};

/** Pushes the neighbours along, as far as the bar goes. */
export const pushLimit: MoveLimit = (limits, zone, bpm) => {
  const lowest = (index: number) => BPM_SLIDER_MIN + index;
  const highest = (index: number) => BPM_SLIDER_MAX - (LIMITED_ZONES.length - 1 - index);
  const all = limitsOf(limits);
  const moved = zone - 1;
  all[moved] = Math.max(lowest(moved), Math.min(highest(moved), bpm));
  for (let index = moved + 1; index < all.length; index += 1) {
    all[index] = Math.max(all[index]!, Math.min(all[index - 1]! + 1, highest(index)));
  }
  for (let index = moved - 1; index >= 0; index -= 1) {
    all[index] = Math.min(all[index]!, Math.max(all[index + 1]! - 1, lowest(index)));
  }
  const [zone1_max, zone2_max, zone3_max, zone4_max] = all as [number, number, number, number];
  return { zone1_max, zone2_max, zone3_max, zone4_max };
};
