export interface StopwatchLap {
  /** From 1. */
  lap_number: number;
  /** Elapsed when the lap was taken. */
  total_time_ms: number;
  lap_time_ms: number;
  /** By the device's clock. */
  created_at: number;
  /** An empty one is none. */
  note?: string;
}

/** All times are whole milliseconds. */
export interface StopwatchState {
  /** From the first start until the reset; empty before. */
  id: string;
  /** By the device's clock; null unless it runs. */
  started_at: number | null;
  /** What had elapsed at that start. */
  accumulated_ms: number;
  status: 'idle' | 'running' | 'paused';
  laps: readonly StopwatchLap[];
}

export const DEFAULT_STOPWATCH_STATE: StopwatchState = {
  id: '',
  started_at: null,
  accumulated_ms: 0,
  status: 'idle',
  laps: [],
};

const lapsTotal = ({ laps }: StopwatchState) => laps[laps.length - 1]?.total_time_ms ?? 0;

/** Never less than at the last lap or pause: the device's clock may have been set back. */
export function elapsedAt(state: StopwatchState, now: number): number {
  const { started_at, accumulated_ms } = state;
  if (started_at === null) return accumulated_ms;
  return Math.max(accumulated_ms, lapsTotal(state), now - started_at + accumulated_ms);
}

/** Of the lap in progress. */
export const currentLapAt = (state: StopwatchState, elapsedMs: number): number =>
  Math.max(0, elapsedMs - lapsTotal(state));

/** Goes on from the last lap or pause where the clock lies behind it, instead of standing still until then. */
export function withClockSetBack(state: StopwatchState, now: number): StopwatchState {
  const { started_at, accumulated_ms } = state;
  if (started_at === null) return state;
  const behind = elapsedAt(state, now) - (now - started_at + accumulated_ms);
  return behind > 0 ? { ...state, started_at: started_at - behind } : state;
}

/** From idle a new one begins, whatever laps were left. */
export function started(state: StopwatchState, at: number, newId: () => string): StopwatchState {
  if (state.status === 'running') return state;
  const resumed = state.status === 'paused' ? state : { ...DEFAULT_STOPWATCH_STATE, id: newId() };
  return { ...resumed, status: 'running', started_at: at };
}

export function paused(state: StopwatchState, at: number): StopwatchState {
  if (state.status !== 'running') return state;
  return { ...state, status: 'paused', started_at: null, accumulated_ms: elapsedAt(state, at) };
}

export function lapped(state: StopwatchState, at: number): StopwatchState {
  if (state.status !== 'running') return state;
  const total_time_ms = elapsedAt(state, at);
  const lap: StopwatchLap = {
    lap_number: state.laps.length + 1,
    total_time_ms,
    lap_time_ms: total_time_ms - lapsTotal(state),
    created_at: at,
  };
  return { ...state, laps: [...state.laps, lap] };
}

export function withNote(state: StopwatchState, lapNumber: number, note: string): StopwatchState {
  const laps = state.laps.map((lap) => (lap.lap_number === lapNumber ? { ...lap, note } : lap));
  return { ...state, laps };
}

export interface LapFigures {
  bestLapMs: number | null;
  worstLapMs: number | null;
  averageLapMs: number | null;
}

export function lapFigures(laps: readonly StopwatchLap[]): LapFigures {
  if (laps.length === 0) return { bestLapMs: null, worstLapMs: null, averageLapMs: null };
  const times = laps.map(({ lap_time_ms }) => lap_time_ms);
  return {
    bestLapMs: Math.min(...times),
    worstLapMs: Math.max(...times),
    averageLapMs: Math.round(times.reduce((sum, time) => sum + time, 0) / times.length),
  };
}
