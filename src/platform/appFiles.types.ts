/** The files that the app itself is made of. A browser keeps them, so that any screen opens without a network. */
export interface AppFiles {
  /** Before anything is shown. If a newer version lies ready, the page opens anew and this never ends. */
  start(): Promise<void>;
  /** After a file could not be loaded: opens the newer version, if the server has no other. */
  reloadIfOutdated(): Promise<void>;
  /** Fetches and opens the newest version; fails without a network. Null where a store does it. */
  update: (() => Promise<void>) | null;
}
