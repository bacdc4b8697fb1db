import type { Equipment } from '@/features/equipment/model/equipment';
import { filterLiveSessions } from '@/features/shooting/model/liveSessions';
import { inOrderShot } from '@/features/shooting/model/sessionOrder';
import type { ShootingSession, WeatherBlob } from '@/features/shooting/model/shootingSession';

/** A zeroing, or a session for which the sight was turned. */
export interface CorrectionHistoryRow {
  sessionId: string;
  date: string;
  time: string | null;
  type: ShootingSession['type'];
  stance: NonNullable<ShootingSession['stance']> | null;
  /** Whole clicks: positive is right and up. */
  h: number;
  v: number;
  /** -10..10 */
  wind: number | null;
  /** As stored. */
  weather: WeatherBlob | null;
  rifle: string | null;
}

export function carriesCorrection(session: ShootingSession): boolean {
  const { type, correction_horizontal, correction_vertical } = session;
  return type === 'zeroing' || Boolean(correction_horizontal || correction_vertical);
}

/** Of one athlete's sessions, oldest first. */
export function buildCorrectionHistory(
  sessions: readonly ShootingSession[],
  equipment: readonly Equipment[] = [],
): CorrectionHistoryRow[] {
  const names = new Map(equipment.map(({ id, name }) => [id, name]));
  return filterLiveSessions(sessions)
    .filter(carriesCorrection)
    .sort(inOrderShot)
    .map((session) => ({
      sessionId: session.id,
      date: session.session_date,
      time: session.session_time ?? null,
      type: session.type,
      stance: session.stance || null,
      h: wholeClicks(session.correction_horizontal),
      v: wholeClicks(session.correction_vertical),
      wind: session.wind ?? null,
      weather: session.weather_conditions ?? null,
      rifle: names.get(session.equipment_id ?? '') ?? null,
    }));
}

// The sum turns -0 into 0.
const wholeClicks = (clicks: number | null | undefined) => Math.trunc(clicks ?? 0) + 0;

/** "+2", "-1", "0" */
export function formatClicks(clicks: number): string {
  return clicks > 0 ? `+${clicks}` : String(clicks);
}
