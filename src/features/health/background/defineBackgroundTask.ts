import { backgroundTask } from '@/platform/backgroundTask';
import { BACKGROUND_TASK } from './taskName';

/** Once, before the app's components: the system may start the script for this alone. */
export function registerBackgroundFetchHeadlessTask(): void {
  backgroundTask.define(BACKGROUND_TASK, async () => {
    const { runBackgroundTask } = await import('./backgroundSync');
    return runBackgroundTask();
  });
}
