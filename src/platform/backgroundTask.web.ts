import type { BackgroundTask } from './backgroundTask.types';

/** A closed page does nothing. */
export const backgroundTask: BackgroundTask = {
  define() {},
  start: async () => 'missing',
  async stop() {},
};
