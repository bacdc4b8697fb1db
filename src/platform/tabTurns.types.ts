/**
 * `changing` is the moment in which a tab takes over or lets go; what it shows must not be used then.
 * A `resting` tab does nothing until the user turns to it.
 */
export type TabState = 'working' | 'changing' | 'resting';

export interface TabWork {
  /** Reads afresh what other tabs may have changed. Gives what ends all that goes on by itself. */
  start(): Promise<() => void>;
  report(state: TabState): void;
}

export interface TabTurns {
  /** For a button; turning to the tab does the same. */
  turnHere(): void;
  end(): void;
}

/**
 * Lets one tab work at a time, the one that the user turned to last: each keeps what it read from the
 * device in memory, and two at work would write over each other's changes.
 */
export type TakeTurns = (work: TabWork) => TabTurns;
