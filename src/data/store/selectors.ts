import { useShallow } from 'zustand/react/shallow';
import type { Event } from '@/features/events/model/event';
import type { ShootingSession } from '@/features/shooting/model/shootingSession';
import type { Shot } from '@/features/shooting/model/shot';
import { countHits } from '@/features/shooting/model/targetGeometry';
import { rowsBy } from '../rows';
import { type AppState, useStore } from './useStore';

/** What screens ask the store for; each draws anew only when its own answer changes. */

export const useAthletes = () => useStore(useShallow((state) => state.athletes));
export const useAthletesCount = () => useStore((state) => state.athletes.length);
export const useEvents = () => useStore(useShallow((state) => state.events));
export const useUser = () => useStore(useShallow((state) => state.user));
export const useIsAuthenticated = () => useStore((state) => state.isAuthenticated);
/** Until the address is confirmed the server takes no changes. */
export const useIsConfirmed = () =>
  useStore(({ user }) => user !== null && user.email_verified !== false);
export const useIsInitialSyncComplete = () => useStore((state) => state.isInitialSyncComplete);
export const useHasPendingChanges = () => useStore((state) => state.pendingChangesCount > 0);

/** The first synchronisation of this device still runs: what seems to be missing may follow. */
export const useAreRecordsArriving = () =>
  useStore((state) => state.isAuthenticated && state.isSyncing && state.lastSyncAt === null);

export const useSyncStatus = () =>
  useStore(
    useShallow((state) => ({
      isOnline: state.isOnline,
      isSyncing: state.isSyncing,
      lastSyncAt: state.lastSyncAt,
      pendingChangesCount: state.pendingChangesCount,
      hasSyncError: state.hasSyncError,
      lastSyncErrorMessage: state.lastSyncErrorMessage,
      syncConflicts: state.syncConflicts,
    })),
  );

export const useAthleteById = (id: string) =>
  useStore((state) => rowsBy(state.athletes, 'id', id)[0]);
export const useShootingSessionById = (id: string) =>
  useStore((state) => rowsBy(state.shootingSessions, 'id', id)[0]);
export const useSessionsByAthleteId = (athleteId: string) =>
  useStore(useShallow((state) => rowsBy(state.shootingSessions, 'athlete_id', athleteId)));
export const useSessionsByEventId = (eventId: string) =>
  useStore(useShallow((state) => rowsBy(state.shootingSessions, 'event_id', eventId)));
export const useSessionCountByAthleteId = (athleteId: string) =>
  useStore((state) => rowsBy(state.shootingSessions, 'athlete_id', athleteId).length);
export const useShotsBySessionId = (sessionId: string) =>
  useStore(useShallow((state) => rowsBy(state.shots, 'shooting_session_id', sessionId)));
export const useShotsByTargetNumber = (sessionId: string, targetNumber: number) =>
  useStore(
    useShallow((state) =>
      rowsBy(state.shots, 'shooting_session_id', sessionId).filter(
        (shot) => shot.target_number === targetNumber,
      ),
    ),
  );
export const useEventById = (id: string) => useStore((state) => rowsBy(state.events, 'id', id)[0]);
export const useEventAthletesByEventId = (eventId: string) =>
  useStore(useShallow((state) => rowsBy(state.eventAthletes, 'event_id', eventId)));
export const useAthleteCountByEventId = (eventId: string) =>
  useStore((state) => rowsBy(state.eventAthletes, 'event_id', eventId).length);
export const useEventsByAthleteId = (athleteId: string) =>
  useStore(
    useShallow((state) => {
      const entries = rowsBy(state.eventAthletes, 'athlete_id', athleteId);
      const entered = new Set(entries.map((entry) => entry.event_id));
      return state.events.filter((event) => entered.has(event.id));
    }),
  );
export const useEquipmentById = (id: string) =>
  useStore((state) => rowsBy(state.equipment, 'id', id)[0]);
export const useEquipmentByType = (type: string) =>
  useStore(useShallow((state) => state.equipment.filter((item) => item.type === type)));

/** Days compare as texts; today is the day in UTC. */
const todayInUtc = () => new Date().toISOString().slice(0, 10);
const firstOf = (events: Event[], limit?: number) => (limit ? events.slice(0, limit) : events);

export const useUpcomingEvents = (limit?: number) =>
  useStore(useShallow((state) => upcomingEvents(state.events, limit)));
export const usePastEvents = (limit?: number) =>
  useStore(useShallow((state) => pastEvents(state.events, limit)));

/** Earliest first; today's count. */
export function upcomingEvents(events: Event[], limit?: number, today = todayInUtc()): Event[] {
  return firstOf(
    events
      .filter((event) => event.event_date >= today)
      .sort((a, b) => a.event_date.localeCompare(b.event_date)),
    limit,
  );
}

/** Latest first. */
export function pastEvents(events: Event[], limit?: number, today = todayInUtc()): Event[] {
  return firstOf(
    events
      .filter((event) => event.event_date < today)
      .sort((a, b) => b.event_date.localeCompare(a.event_date)),
    limit,
  );
}

/** Remembers the answer for each list, since lists never change in place. */
function remembering<Row, Answer>(answerFor: (list: readonly Row[]) => Answer) {
  const answers = new WeakMap<readonly Row[], Answer>();
  return (list: readonly Row[]): Answer => {
    if (!answers.has(list)) answers.set(list, answerFor(list));
    return answers.get(list)!;
  };
}

const hitsIn = remembering((shots: readonly Shot[]) => countHits(shots));

// A squad's list asks for every athlete whenever anything in the store has changed.
const scoresIn = remembering((shots: readonly Shot[]) =>
  remembering((sessions: readonly ShootingSession[]) => {
    const score = { shots: 0, hits: 0 };
    for (const session of sessions) {
      const own = rowsBy(shots, 'shooting_session_id', session.id);
      score.shots += own.length;
      score.hits += hitsIn(own);
    }
    return score;
  }),
);

const scoreOf = ({ shots, shootingSessions }: AppState, athleteId: string) =>
  scoresIn(shots)(rowsBy(shootingSessions, 'athlete_id', athleteId));

/** Percent; 0 without shots. */
export const useAthleteAccuracy = (athleteId: string) =>
  useStore((state) => {
    const { shots, hits } = scoreOf(state, athleteId);
    return shots === 0 ? 0 : (hits / shots) * 100;
  });
export const useAthleteShotCount = (athleteId: string) =>
  useStore((state) => scoreOf(state, athleteId).shots);
