export interface SecureEntry {
  name: string;
  secret: string;
}

/**
 * The device's store of secrets: one name and one secret text a service name. What it holds can be
 * read once the device has been unlocked after it was switched on, and on this device only.
 */
export interface SecureStore {
  /** How the entries are encrypted, for the log. */
  readonly kind: string;
  /** Null when the service name has no entry. */
  get(service: string): Promise<SecureEntry | null>;
  /** Replaces the service name's entry. */
  set(service: string, entry: SecureEntry): Promise<void>;
  /** A missing entry is no failure. */
  remove(service: string): Promise<void>;
}
