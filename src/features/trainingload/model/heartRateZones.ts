// The five zones of effort. RPE is how hard it felt, from 1 to 10.

export const ZONES = [1, 2, 3, 4, 5] as const;
export type Zone = (typeof ZONES)[number];

/** The names are those of the texts under "zones". */
export const ZONE_CONFIG = {
  1: { name: 'recovery', rpeMin: 1, rpeMax: 2 },
  2: { name: 'endurance', rpeMin: 3, rpeMax: 4 },
  3: { name: 'tempo', rpeMin: 5, rpeMax: 6 },
  4: { name: 'threshold', rpeMin: 7, rpeMax: 8 },
  5: { name: 'vo2max', rpeMin: 9, rpeMax: 10 },
} as const satisfies Record<Zone, { name: string; rpeMin: number; rpeMax: number }>;

export const ZONE_COLORS: Record<Zone, string> = {
  1: '#4CAF50',
  2: '#8BC34A',
  3: '#FFC107',
  4: '#FF9800',
  5: '#F44336',
};

export interface ZonePreset {
  /** Of the texts under "zones.presets". */
  key: 'easyRun' | 'tempoRun' | 'intervals' | 'longRun';
  zones: readonly { zone: Zone; percent: number }[];
}

export const ZONE_PRESETS: readonly ZonePreset[] = [
  { key: 'easyRun', zones: [{ zone: 2, percent: 100 }] },
  {
    key: 'tempoRun',
    zones: [
      { zone: 2, percent: 30 },
      { zone: 3, percent: 50 },
      { zone: 4, percent: 20 },
    ],
  },
  {
    key: 'intervals',
    zones: [
      { zone: 2, percent: 40 },
      { zone: 4, percent: 40 },
      { zone: 5, percent: 20 },
    ],
  },
  {
    key: 'longRun',
    zones: [
      { zone: 1, percent: 10 },
      { zone: 2, percent: 90 },
    ],
  },
];

export function isZone(value: number): value is Zone {
  return value in ZONE_CONFIG;
}

export function getZoneMidpointRpe(zone: number): number {
  if (!isZone(zone)) return 5;
  const { rpeMin, rpeMax } = ZONE_CONFIG[zone];
  return (rpeMin + rpeMax) / 2;
}

/** The zone of an effort. */
export function rpeToZone(rpe: number): Zone {
  return ZONES.find((zone) => rpe <= ZONE_CONFIG[zone].rpeMax) ?? 5;
}
