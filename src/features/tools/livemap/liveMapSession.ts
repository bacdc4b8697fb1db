import type { JoinedLiveMap } from '@/server/endpoints/liveMapCalls';
import { usableInterval } from './model/sendingRules';

/** The map that this device is on. It lasts as long as the app runs. */
export interface LiveMapSession {
  liveMapId: string | number;
  participantId: string | number;
  /** Under which the athlete appears. */
  displayName: string;
  eventName: string | null;
  startsAt: string | null;
  endsAt: string | null;
  broadcastIntervalSeconds: number;
  precisionMode: 'exact' | 'coarse';
}

export const sessionOf = (joined: JoinedLiveMap): LiveMapSession => ({
  liveMapId: joined.live_map_id,
  participantId: joined.participant_id,
  displayName: joined.display_name,
  eventName: joined.event_name ?? null,
  startsAt: joined.starts_at ?? null,
  endsAt: joined.ends_at ?? null,
  broadcastIntervalSeconds: usableInterval(joined.broadcast_interval_seconds),
  precisionMode: joined.precision_mode === 'coarse' ? 'coarse' : 'exact',
});

const BUSY = 'live_map_busy';
const SUPERSEDED = 'live_map_superseded';

export class LiveMapBusyError extends Error {
  override readonly name = 'LiveMapBusyError';
  readonly code = BUSY;

  constructor(readonly activeSession: LiveMapSession) {
    super('Already broadcasting to a live map. Stop sharing before joining a different one.');
  }
}

export class LiveMapSupersededError extends Error {
  override readonly name = 'LiveMapSupersededError';
  readonly code = SUPERSEDED;

  constructor() {
    super('The live map join was superseded before it completed.');
  }
}

const hasCode = (value: unknown, code: string) =>
  typeof value === 'object' && value !== null && 'code' in value && value.code === code;

export const isLiveMapBusyError = (value: unknown): value is LiveMapBusyError =>
  hasCode(value, BUSY);

export const isLiveMapSupersededError = (value: unknown): value is LiveMapSupersededError =>
  hasCode(value, SUPERSEDED);
