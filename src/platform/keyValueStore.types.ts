/**
 * The device's persistent store of text values. A write has reached the device when its promise
 * ends; the calls that take several rows write or remove all of them or none.
 */
export interface KeyValueStore {
  getItem(key: string): Promise<string | null>;
  setItem(key: string, value: string): Promise<void>;
  removeItem(key: string): Promise<void>;
  /** One pair a key, in the order of the keys. */
  multiGet(keys: readonly string[]): Promise<[string, string | null][]>;
  multiSet(pairs: readonly (readonly [string, string])[]): Promise<void>;
  multiRemove(keys: readonly string[]): Promise<void>;
  /** Removes the rows whose keys begin with the prefix. */
  removeAll(prefix: string): Promise<void>;
  /**
   * Those that begin with the prefix, without one all. A browser passes the values on its way: a prefix
   * saves it the others'.
   */
  getAllKeys(prefix?: string): Promise<string[]>;
  clear(): Promise<void>;
}

/** A write was refused: another window has the store now. What it wrote there stands. */
export class StoreTakenError extends Error {
  constructor() {
    super('Another window has taken the storage over');
    this.name = 'StoreTakenError';
  }
}
