import { athletePermissionsIn } from '@/features/athletes/athletePermissions';
import type { ShootingSession } from '@/features/shooting/model/shootingSession';
import { canDeleteShootingSession } from '@/features/shooting/recorder/recordingRights';
import type { Event } from '../model/event';
import { eventAccess } from '../model/eventAccess';

type Records = Parameters<typeof athletePermissionsIn>[0];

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
  const isAuthor = String(session.user_id) === String(user.id);
  return {
    canChange: isAuthor || canEdit || athletePermissionsIn(records, session.athlete_id).canEdit,
    canDelete: canDeleteShootingSession(session, athletes, user.id),
  };
}
