/** Work that the system starts from time to time, also while the app is closed. */
export interface BackgroundTask {
  /** As the script starts, since the system may have started it for this work alone. True for a success. */
  define(name: string, work: () => Promise<boolean>): void;
  /** At most so often; the system decides when. */
  start(name: string, everyMinutes: number): Promise<'started' | 'missing'>;
  stop(name: string): Promise<void>;
}
