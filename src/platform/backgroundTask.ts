import type { BackgroundTask } from './backgroundTask.types';
import { isNativeModuleAvailable } from './nativeModules';

/** Both fail as soon as they are loaded where the app was built without their native side. */
function load() {
  if (!isNativeModuleAvailable('ExpoBackgroundTask')) return null;
  const tasks: typeof import('expo-background-task') = require('expo-background-task');
  const manager: typeof import('expo-task-manager') = require('expo-task-manager');
  return { tasks, manager };
}

export const backgroundTask: BackgroundTask = {
  define(name, work) {
    const loaded = load();
    if (!loaded) return;
    const { Success, Failed } = loaded.tasks.BackgroundTaskResult;
    loaded.manager.defineTask(name, async () => ((await work()) ? Success : Failed));
  },
  async start(name, everyMinutes) {
    const loaded = load();
    if (!loaded) return 'missing';
    await loaded.tasks.registerTaskAsync(name, { minimumInterval: everyMinutes });
    return 'started';
  },
  async stop(name) {
    const loaded = load();
    if (loaded && (await loaded.manager.isTaskRegisteredAsync(name))) {
      await loaded.tasks.unregisterTaskAsync(name);
    }
  },
};
