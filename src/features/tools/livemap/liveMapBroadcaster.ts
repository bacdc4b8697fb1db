import { steadyTime } from '@/features/tools/model/steadyTime';
import type { GpsFix } from '@/platform/positionWatch.types';
import { apiClient } from '@/server/apiClient';
import { onUserLeft } from '@/server/auth/userLeft';
import type { LiveMapPoint } from '@/server/endpoints/liveMapCalls';
import { logger } from '@/shared/logger';
import { liveMapBuffer } from './liveMapBuffer';
import {
  LiveMapBusyError,
  type LiveMapSession,
  LiveMapSupersededError,
  sessionOf,
} from './liveMapSession';
import { haversineMetres } from './model/haversineMetres';
import { MIN_BROADCAST_DISTANCE_M } from './model/liveMapLimits';
import {
  judgeFailure,
  LONGEST_WAIT_MS,
  maxBatchesPerFlush,
  type SendError,
  usableInterval,
} from './model/sendingRules';

export interface LiveMapState {
  session: LiveMapSession | null;
  paused: boolean;
  /** Those that wait for longer than they should. */
  bufferedPoints: number;
  /** Milliseconds since the epoch. */
  lastSentAt: number | null;
  lastError: SendError | null;
}

/** What the rider's own clock says; null while it doesn't run. */
interface Readings {
  distanceMetres: number | null;
  elapsedSeconds: number | null;
}

type Listener = (state: LiveMapState) => void;

const defaults = {
  buffer: liveMapBuffer,
  /** Milliseconds since the epoch. */
  now: () => Date.now(),
  /** Gives the way to cancel it. */
  scheduleRetry: (retry: () => void, delayMs: number): (() => void) => {
    const timer = setTimeout(retry, delayMs);
    return () => clearTimeout(timer);
  },
};

/** How the sending goes; it begins anew with each map. */
const freshProgress = () => ({
  lastFix: null as GpsFix | null,
  /** The server takes the latest place for the last one. */
  steady: steadyTime(),
  pendingPoints: 0,
  /** Since when points have been waiting; in milliseconds, as are the others. */
  backlogSince: null as number | null,
  backoffUntil: 0,
  failures: 0,
  /** A flush was asked for while one ran. */
  flushAgain: false,
});

const wholeOrNull = (value: number | null): number | null =>
  value !== null && Number.isFinite(value) ? Math.max(0, Math.round(value)) : null;

/** Sends where this device is to the live map that its user has joined: one at a time, and in order. */
export class LiveMapBroadcaster {
  private readonly options: typeof defaults;
  private session: LiveMapSession | null = null;
  private paused = false;
  private lastSentAt: number | null = null;
  private lastError: SendError | null = null;
  private progress = freshProgress();
  private flushing = false;
  private cancelRetry: (() => void) | null = null;
  /** Rises with each end, so that a join under way sees that it is no longer wanted. */
  private resetGeneration = 0;
  private readonly listeners = new Set<Listener>();

  constructor(options: Partial<typeof defaults> = {}) {
    this.options = { ...defaults, ...options };
  }

  isPaused = (): boolean => this.paused;
  isSending = (): boolean => this.session !== null && !this.paused;
  isBroadcasting = (): boolean => this.session !== null;
  getSession = (): LiveMapSession | null => this.session;

  getState(): LiveMapState {
    const { session, paused, lastSentAt, lastError } = this;
    return { session, paused, bufferedPoints: this.visibleBufferedPoints(), lastSentAt, lastError };
  }

  /** Calls the listener at once, too. Gives the way to end it. */
  subscribe(listener: Listener): () => void {
    this.listeners.add(listener);
    listener(this.getState());
    return () => void this.listeners.delete(listener);
  }

  /** What the server refuses reaches the caller as it is. */
  async join(token: string): Promise<LiveMapSession> {
    if (this.session) {
      const { liveMapId } = this.session;
      logger.info('[LiveMapBroadcaster] Refusing to join while another map is held', liveMapId);
      throw new LiveMapBusyError(this.session);
    }
    const generation = this.resetGeneration;
    const session = sessionOf((await apiClient.joinLiveMap(token)).data);
    // Two codes may have been read at once: the first one holds, and so do its points.
    const refuseSecond = () => {
      if (this.session) throw new LiveMapBusyError(this.session);
    };
    refuseSecond();
    this.clearScheduledRetry();
    await this.options.buffer.clear();
    refuseSecond();
    if (generation !== this.resetGeneration) {
      const { liveMapId } = session;
      logger.info('[LiveMapBroadcaster] Discarding a join that was superseded', liveMapId);
      throw new LiveMapSupersededError();
    }
    this.session = session;
    this.paused = false;
    this.lastError = null;
    this.lastSentAt = null;
    this.progress = freshProgress();
    this.notify();
    logger.info('[LiveMapBroadcaster] Joined live map', session.liveMapId);
    return session;
  }

  /** Takes what is far enough from the last one, in time and on the ground. Never fails. */
  submit(fix: GpsFix, readings: Readings): void {
    const { latitude, longitude, accuracy } = fix;
    if (!this.session || this.paused) return;
    if (![fix.timestamp, latitude, longitude].every(Number.isFinite)) return;
    const { lastFix, steady } = this.progress;
    const timestamp = steady(fix.timestamp);
    if (lastFix) {
      if (timestamp - lastFix.timestamp < this.cycleMs()) return;
      if (haversineMetres(lastFix, fix) < MIN_BROADCAST_DISTANCE_M) return;
    }
    this.progress.lastFix = { ...fix, timestamp };
    void this.enqueue({
      captured_at: new Date(timestamp).toISOString(),
      lat: latitude,
      lng: longitude,
      accuracy_m: accuracy,
      distance_m: wholeOrNull(readings.distanceMetres),
      elapsed_seconds: wholeOrNull(readings.elapsedSeconds),
    });
  }

  /** The user stays on the map. */
  pause(): void {
    if (!this.session || this.paused) return;
    this.paused = true;
    this.clearScheduledRetry();
    this.notify();
    logger.info('[LiveMapBroadcaster] Paused broadcasting', this.session.liveMapId);
  }

  resume(): void {
    if (!this.session || !this.paused) return;
    this.paused = false;
    Object.assign(this.progress, { lastFix: null, backoffUntil: 0, failures: 0 });
    this.notify();
    logger.info('[LiveMapBroadcaster] Resumed broadcasting', this.session.liveMapId);
    void this.flush();
  }

  /** Leaves the map. */
  async stop(): Promise<void> {
    const { session } = this;
    this.lastSentAt = null;
    this.end(null);
    await this.options.buffer.clear();
    if (!session) return;
    try {
      await apiClient.leaveLiveMap(session.liveMapId);
    } catch (error) {
      logger.debug('[LiveMapBroadcaster] leave failed (already stopped locally):', error);
    }
  }

  /** Forgets the map without a word to the server, which hears nothing of this user any more. */
  reset(): void {
    if (this.session) logger.info('[LiveMapBroadcaster] Session discarded (logout)');
    this.lastSentAt = null;
    this.end(null);
    void this.options.buffer.clear();
  }

  /** What an earlier run of the app has left belongs to no map. */
  async discardOrphanedBuffer(): Promise<void> {
    const { buffer } = this.options;
    if (this.session) {
      this.progress.pendingPoints = await buffer.pruneStored();
    } else {
      await buffer.clear();
      this.progress = freshProgress();
    }
    this.notify();
  }

  flushBacklog = (): Promise<void> => this.flush();

  private async enqueue(point: LiveMapPoint): Promise<void> {
    const { progress } = this;
    try {
      progress.pendingPoints = await this.options.buffer.append([point]);
      if (progress.pendingPoints > 0) progress.backlogSince ??= this.options.now();
      this.notify();
      await this.flush();
    } catch (error) {
      logger.warn('[LiveMapBroadcaster] Failed to enqueue position:', error);
    }
  }

  private async flush(): Promise<void> {
    const { session, options } = this;
    if (!session || this.paused) return;
    if (this.flushing) {
      this.progress.flushAgain = true;
      return;
    }
    const wait = this.progress.backoffUntil - options.now();
    // An end further ahead was set before the phone's clock was set back.
    if (wait > 0 && wait <= LONGEST_WAIT_MS) {
      this.scheduleRetry(wait);
      return;
    }
    this.flushing = true;
    try {
      await this.sendBatches(session);
    } finally {
      this.flushing = false;
      const { progress } = this;
      if (progress.flushAgain) {
        progress.flushAgain = false;
        void this.flush();
      } else if (progress.pendingPoints > 0) {
        this.scheduleRetry(Math.max(progress.backoffUntil - options.now(), this.cycleMs()));
      }
    }
  }

  private async sendBatches(session: LiveMapSession): Promise<void> {
    const { buffer, now } = this.options;
    const { progress } = this;
    const allowed = maxBatchesPerFlush(session.broadcastIntervalSeconds);
    for (let sent = 0; sent < allowed; sent++) {
      if (this.session !== session || this.paused) return;
      const batch = await buffer.peek();
      if (batch.length === 0 || this.session !== session) return;
      try {
        await apiClient.sendLivePositions(session.liveMapId, batch);
      } catch (error) {
        if (this.session === session) this.handleSendFailure(error, batch);
        return;
      }
      if (this.session !== session) return;
      const count = await buffer.drop(batch);
      if (this.session !== session) return;
      this.lastSentAt = now();
      this.lastError = null;
      Object.assign(progress, { pendingPoints: count, failures: 0, backoffUntil: 0 });
      if (count === 0) progress.backlogSince = null;
      this.notify();
    }
  }

  private handleSendFailure(error: unknown, batch: LiveMapPoint[]): void {
    const { progress } = this;
    const verdict = judgeFailure(error, progress.failures + 1);
    if (verdict.reason === 'ended') {
      logger.info('[LiveMapBroadcaster] Live map is no longer accepting positions');
      this.end('ended');
      void this.options.buffer.clear();
    } else if (verdict.reason === 'refused') {
      logger.warn('[LiveMapBroadcaster] Dropping a batch the server refused', error);
      void this.dropRefused(batch);
    } else {
      const { reason, waitMs } = verdict;
      if (reason === 'network') progress.failures += 1;
      progress.backoffUntil = this.options.now() + waitMs;
      this.lastError = reason;
      this.notify();
      logger.debug('[LiveMapBroadcaster] Backing off', reason, waitMs);
    }
  }

  private async dropRefused(batch: LiveMapPoint[]): Promise<void> {
    const { progress } = this;
    progress.pendingPoints = await this.options.buffer.drop(batch);
    if (progress.pendingPoints === 0) progress.backlogSince = null;
    this.notify();
  }

  private end(lastError: 'ended' | null): void {
    this.resetGeneration += 1;
    this.session = null;
    this.paused = false;
    this.clearScheduledRetry();
    this.lastError = lastError;
    // Whatever still runs for the former map goes on with the former progress.
    this.progress = freshProgress();
    this.notify();
  }

  private scheduleRetry(delayMs: number): void {
    const { session } = this;
    if (!session || this.paused) return;
    this.clearScheduledRetry();
    this.cancelRetry = this.options.scheduleRetry(
      () => {
        this.cancelRetry = null;
        if (this.session === session) void this.flush();
      },
      Math.max(0, delayMs),
    );
  }

  private clearScheduledRetry(): void {
    this.cancelRetry?.();
    this.cancelRetry = null;
  }

  private cycleMs(): number {
    return usableInterval(this.session?.broadcastIntervalSeconds) * 1000;
  }

  /** A point that leaves within its cycle is no backlog. */
  private visibleBufferedPoints(): number {
    const { pendingPoints, backlogSince } = this.progress;
    if (this.lastError !== null) return pendingPoints;
    const age = backlogSince === null ? 0 : this.options.now() - backlogSince;
    return age < this.cycleMs() ? 0 : pendingPoints;
  }

  private notify(): void {
    const state = this.getState();
    for (const listener of [...this.listeners]) {
      try {
        listener(state);
      } catch (error) {
        logger.error('[LiveMapBroadcaster] Listener threw:', error);
      }
    }
  }
}

export const liveMapBroadcaster = new LiveMapBroadcaster();

onUserLeft(() => liveMapBroadcaster.reset());
