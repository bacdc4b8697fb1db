import { onForegroundChange } from '@/platform/appForeground';
import { generateId } from '@/shared/ids';
import {
  DEFAULT_STOPWATCH_STATE,
  elapsedAt,
  lapped,
  paused,
  type StopwatchState,
  started,
  withClockSetBack,
  withNote,
} from './stopwatchState';
import { clearStopwatchState, loadStopwatchState, saveStopwatchState } from './stopwatchStorage';

const TICK_MS = 100;

/**
 * The device's one stopwatch, as long as a screen shows it; what is stored goes on without it. Times
 * follow from the clock, and the ticks only show them.
 */
export class Stopwatch {
  /** As of the last tick or press. */
  elapsedMs = 0;
  /** False when the last press is on the screen alone, as on a full device. */
  isKept = true;
  private state = DEFAULT_STOPWATCH_STATE;
  /** Presses that came before the stored stopwatch was there; null from then on. */
  private early: (() => void)[] | null = [];
  private readonly listeners = new Set<() => void>();
  private ticker: ReturnType<typeof setInterval> | undefined;
  private isShown = false;

  /** The same record until a press changes it, whatever ticks. */
  readonly getState = (): StopwatchState => this.state;

  readonly subscribe = (listener: () => void): (() => void) => {
    this.listeners.add(listener);
    return () => this.listeners.delete(listener);
  };

  /** Ticks until the function that it gives is called, except in the background. */
  readonly show = (): (() => void) => {
    this.isShown = true;
    this.refresh();
    const stopListening = onForegroundChange((isInForeground) => {
      this.isShown = isInForeground;
      if (!isInForeground && this.state.status !== 'idle') void this.save();
      this.refresh();
    });
    return () => {
      stopListening();
      this.isShown = false;
      clearInterval(this.ticker);
    };
  };

  /** Also after another browser tab has worked with it. */
  readonly loadState = async (): Promise<void> => {
    this.early ??= [];
    const stored = (await loadStopwatchState()) ?? DEFAULT_STOPWATCH_STATE;
    const { id, laps, status, started_at } = stored;
    if (status === 'running' && started_at !== null) this.state = stored;
    else if (status === 'paused') this.state = { ...stored, started_at: null };
    else this.state = { ...DEFAULT_STOPWATCH_STATE, id, laps };
    const early = this.early;
    this.early = null;
    this.refresh();
    for (const act of early) act();
  };

  // `at` is when the finger came down, by the device's clock.

  readonly start = (at: number): void => this.change((state) => started(state, at, generateId));

  readonly pause = (at: number): void => this.change((state) => paused(state, at));

  readonly lap = (at: number): void => this.change((state) => lapped(state, at));

  readonly updateLapNote = (lapNumber: number, note: string): void =>
    this.change((state) => withNote(state, lapNumber, note));

  readonly reset = (): void => this.change(() => DEFAULT_STOPWATCH_STATE);

  private change(step: (state: StopwatchState) => StopwatchState): void {
    if (this.early) {
      this.early.push(() => this.change(step));
      return;
    }
    const next = step(withClockSetBack(this.state, Date.now()));
    if (next === this.state) return;
    this.state = next;
    void this.save();
    this.refresh();
  }

  private async save(): Promise<void> {
    const { state } = this;
    if (state === DEFAULT_STOPWATCH_STATE) {
      this.isKept = true;
      return clearStopwatchState();
    }
    const isKept = await saveStopwatchState(state);
    // A reset may have come meanwhile.
    if (this.state.id !== state.id) return;
    this.isKept = isKept;
    for (const listener of this.listeners) listener();
  }

  private refresh(): void {
    clearInterval(this.ticker);
    this.tick();
    if (this.isShown && this.state.status === 'running') {
      this.ticker = setInterval(this.tick, TICK_MS);
    }
  }

  private readonly tick = (): void => {
    const now = Date.now();
    this.state = withClockSetBack(this.state, now);
    this.elapsedMs = elapsedAt(this.state, now);
    for (const listener of this.listeners) listener();
  };
}
