import type { DisplayTone } from './displayTone';

/** A day of an athlete, judged from the heart rate variability. */
export type ReadinessState = 'ready' | 'caution' | 'rest' | 'none';

/** Each state has a shape too: not everybody tells the colours apart. */
export const READINESS_SHAPES: Record<ReadinessState, string> = {
  ready: '●',
  caution: '▲',
  rest: '◆',
  none: '',
};

export const READINESS_LABEL_KEYS = {
  ready: 'teamAnalytics.ready',
  caution: 'teamAnalytics.caution',
  rest: 'teamAnalytics.rest',
  none: 'teamAnalytics.noData',
} as const satisfies Record<ReadinessState, string>;

export const readinessTones: Record<ReadinessState, DisplayTone> = {
  ready: 'positive',
  caution: 'warning',
  rest: 'critical',
  none: 'muted',
};

/** A newer server may know more states: they count as none. */
export function knownReadiness(state: string): ReadinessState {
  return Object.hasOwn(READINESS_SHAPES, state) ? (state as ReadinessState) : 'none';
}

/** Athletes by day. */
export interface ReadinessHeatmap {
  /** Athletes who share their heart rate variability and have some. */
  shared_count: number;
  /** `dom` is the day of the month, as shown above the column. */
  days: { date: string; dom: string }[];
  rows: ReadinessHeatmapRow[];
}

export interface ReadinessHeatmapRow {
  /** Of the athlete. */
  id: string;
  name: string;
  shared: boolean;
  /** One for each of the days. */
  cells: { date: string; state: ReadinessState }[];
}
