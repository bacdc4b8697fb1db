import { contentOf } from '@/data/lostRecord';
import { rowsBy } from '@/data/rows';
import { STORAGE_KEYS } from '@/data/storage/keys';
import type { RefusedChange } from '@/data/storage/pendingChange';
import { takeOutRefused } from '@/data/storage/pendingChanges';
import { takeOutRows } from '@/data/storage/recordChanges';
import { type NewSession, writeSession } from '@/data/storage/sessionWrites';
import { storage } from '@/data/storage/storage';
import { type AppState, useStore } from '@/data/store/useStore';
import { generateId } from '@/shared/ids';
import type { RefusedShooting, ShootingSession } from './model/shootingSession';
import type { Shot } from './model/shot';
import { renumberShots } from './model/timerLaps';
import { canRecordForAthlete } from './recorder/recordingRights';

/** What was recorded while the right to do so was withdrawn, as a new bout: it can go out once the right is back. */
interface Bout {
  session: NewSession;
  shots: readonly Shot[];
}

/** Null for what is no shooting, and while the user may not record there. */
export function boutOfRefused(state: AppState, refused: RefusedChange): Bout | null {
  const { type, data, about, day, timestamp } = refused;
  const { shots: written = [], ...fields } = data as Partial<ShootingSession> & { shots?: Shot[] };
  // Once more in a new bout, they would count twice.
  const shots = written.filter(({ id }) => !refused.corrected?.includes(id));
  if (type !== 'shooting_session' || (shots.length === 0 && !fields.dry_fire_results)) return null;
  return boutOf(state, { session_date: day ?? timestamp.slice(0, 10), ...about, ...fields }, shots);
}

export function sendRefused(refused: RefusedChange): Promise<void> {
  return storage.change(async (draft) => {
    const bout = boutOfRefused(useStore.getState(), refused);
    if (bout && (await takeOutRefused(draft, refused))) {
      await writeSession(draft, bout.session, bout.shots);
    }
  });
}

/** Of an athlete who is still in sight the shots lie in sessions that are never sent: each is named after a shot. */
export function keptShootings(state: AppState, { athleteId, date }: RefusedShooting) {
  return rowsBy(state.shootingSessions, 'athlete_id', athleteId).flatMap((session) => {
    const shots = rowsBy(state.shots, 'shooting_session_id', session.id);
    const isKept = session.session_date === date && shots.some(({ id }) => id === session.id);
    const bout = isKept && boutOf(state, session, shots);
    return bout ? [{ id: session.id, bout }] : [];
  });
}

export function sendKept(): Promise<void> {
  return storage.change(async (draft) => {
    const state = useStore.getState();
    const left: RefusedShooting[] = [];
    for (const shooting of state.refusedShootings) {
      const kept = keptShootings(state, shooting);
      if (kept.length === 0) left.push(shooting);
      for (const { id, bout } of kept) {
        await takeOutRows(draft, 'shootingSessions', (session) => session.id === id);
        await takeOutRows(draft, 'shots', (shot) => shot.shooting_session_id === id);
        await writeSession(draft, bout.session, bout.shots);
      }
    }
    draft.set(STORAGE_KEYS.REFUSED_SHOOTINGS, left);
  });
}

function boutOf(
  state: AppState,
  fields: Partial<ShootingSession>,
  shots: readonly Shot[],
): Bout | null {
  const { athlete_id, session_date } = fields;
  const [event] = rowsBy(state.events, 'id', fields.event_id);
  const [rifle] = rowsBy(state.equipment, 'id', fields.equipment_id);
  if (!state.user || !athlete_id || !session_date) return null;
  if (!canRecordForAthlete(state, athlete_id, event?.id)) return null;
  const id = generateId();
  const created_at = new Date().toISOString();
  const session: NewSession = {
    type: 'training',
    ...contentOf(fields as ShootingSession),
    id,
    user_id: state.user.id,
    athlete_id,
    session_date,
    event_id: event?.id ?? null,
    equipment_id: rifle?.id ?? null,
    created_at,
    updated_at: created_at,
  };
  return { session, shots: asNew(shots, id) };
}

/** Other shots of the same target may have reached the server in time. */
function asNew(shots: readonly Shot[], shooting_session_id: string): Shot[] {
  const targets = new Set(shots.map((shot) => shot.target_number));
  return [...targets].flatMap((target) => {
    const ofTarget = shots.filter((shot) => shot.target_number === target);
    ofTarget.sort((one, other) => one.shot_number - other.shot_number);
    return renumberShots(ofTarget).map((shot) => ({
      ...shot,
      id: generateId(),
      shooting_session_id,
      is_dirty: true,
      synced_at: null,
    }));
  });
}
