import type { AppFiles } from './appFiles.types';

/** A phone has all of them since the app was installed. */
export const appFiles: AppFiles = {
  start: async () => {},
  reloadIfOutdated: async () => {},
  update: null,
};
