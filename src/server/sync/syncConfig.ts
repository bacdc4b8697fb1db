export const syncConfig = {
  /** From the last local change to its sync. */
  debounceMs: 2000,
  /** Between the starts of two automatic syncs. */
  minGapMs: 10_000,
  /** While the app is open. */
  periodMs: 45_000,
  /** How long a whole run may take, and how long the next one waits for it. */
  syncTimeoutMs: 30_000,
  /** After the first attempt. */
  maxSyncRetries: 3,
  maxResolveRetries: 3,
  baseRetryDelayMs: 1000,
  maxBatchSize: 100,
  maxPayloadSize: 1_048_576,
  /** On a weak network, and for how long it counts as one. */
  weakPayloadSize: 100_000,
  weakNetworkMs: 30 * 60_000,
  /** How long a change waits that the server had no room for, unless it is edited. */
  largeChangeMs: 30 * 60_000,
  // Percent of the target; beyond it lies the frame around it.
  minShotPosition: -50,
  maxShotPosition: 150,
  defaultShotPosition: 50,
} as const;
