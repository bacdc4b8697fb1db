/** A short high one, a click, and one that lasts. */
export type Sound = 'beep' | 'tock' | 'longBeep';

export interface Sounds {
  /** Makes them ready. Browsers allow no sound before a press: the one that opens a tool calls this, too. */
  prepare(): void;
  /** Starts at once and waits for nothing; other apps' music goes on. */
  play(sound: Sound): 'missing' | undefined;
  /** Until they are prepared again. */
  release(): void;
}
