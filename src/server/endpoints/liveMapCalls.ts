import type { ApiRequests } from '../apiRequests';
import { path } from './path';

export interface JoinedLiveMap {
  live_map_id: string | number;
  participant_id: string | number;
  /** The athlete's name on the map. */
  display_name: string;
  event_name?: string | null;
  starts_at?: string | null;
  ends_at?: string | null;
  broadcast_interval_seconds?: number | null;
  precision_mode?: string | null;
}

export interface LiveMapPoint {
  captured_at: string;
  /** Degrees. */
  lat: number;
  lng: number;
  accuracy_m: number | null;
  /** Covered, and run, since the start. */
  distance_m: number | null;
  elapsed_seconds: number | null;
}

/** A map's own refusal looks like a refused token, and must not sign the user out. */
const options = { suppressUnauthorizedHandler: true };

export const liveMapCalls = (api: ApiRequests) => ({
  joinLiveMap: (token: string) =>
    api.post<{ data: JoinedLiveMap }>('/live-maps/join', { token }, options),
  sendLivePositions: (liveMapId: string | number, points: LiveMapPoint[]) =>
    api.post(path`/live-maps/${liveMapId}/positions`, { points }, options),
  leaveLiveMap: (liveMapId: string | number) =>
    api.post(path`/live-maps/${liveMapId}/leave`, undefined, options),
});
