import type { ShootingSession } from '@/features/shooting/model/shootingSession';
import {
  canDeleteShootingSession,
  canRecordForAthlete,
} from '@/features/shooting/recorder/recordingRights';
import type { Event } from '../model/event';
import { eventAccess } from '../model/eventAccess';

type Records = Parameters<typeof canRecordForAthlete>[0];

export interface SessionRights {
  canChange: boolean;
  canDelete: boolean;
}

/** What the user may do with a session of the event; nothing at all where they may only look. */
export function sessionRights(
  records: Records,
  event: Event,
  session: ShootingSession,
): SessionRights {
  const { user, athletes } = records;
  const { canEdit } = eventAccess(event, user?.id);
  if (!user || !(canEdit || event.is_derived)) return { canChange: false, canDelete: false };
  return {
    canChange: canRecordForAthlete(records, session.athlete_id, event.id),
    canDelete: canDeleteShootingSession(session, athletes, user.id),
  };
}
