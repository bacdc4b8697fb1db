import type { ShootingSession } from '@/features/shooting/model/shootingSession';

/** At which events the sessions were shot, in their order. */
export function inferEventsFromSessions(
  sessionIds: readonly string[],
  sessions: readonly Pick<ShootingSession, 'id' | 'event_id'>[],
): string[] {
  const eventIds = new Map(sessions.map((session) => [session.id, session.event_id]));
  return [...new Set(sessionIds.flatMap((id) => eventIds.get(id) ?? []))];
}
