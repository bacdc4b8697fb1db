import { useMemo } from 'react';
import { rowsBy } from '@/data/rows';
import { useStore } from '@/data/store/useStore';
import { SwipeableShootingSessionRow } from '@/features/shooting/components/SwipeableShootingSessionRow';
import { deleteSession } from '@/features/shooting/deleteSession';
import { sessionTotals } from '@/features/shooting/model/dryFireBoard';
import { stanceOfSession } from '@/features/shooting/model/sessionStance';
import type { ShootingSession } from '@/features/shooting/model/shootingSession';
import { useResponsive } from '@/ui/responsive';
import { eventLine } from '../listedSessions';

interface Props {
  session: ShootingSession;
  canDelete: boolean;
  onPress: (session: ShootingSession) => void;
}

/** Counts the shots of its session alone, once it is on the screen. */
export function AthleteSessionRow({ session, canDelete, onPress }: Props) {
  const { isTablet } = useResponsive();
  const shots = useStore((state) => rowsBy(state.shots, 'shooting_session_id', session.id));
  const event = useStore((state) => rowsBy(state.events, 'id', session.event_id)[0]);
  const stats = useMemo(() => {
    const stance = stanceOfSession(session, shots);
    const { shots: total, hits } = sessionTotals({ ...session, stance }, shots);
    return { total, hits, stance };
  }, [session, shots]);
  return (
    <SwipeableShootingSessionRow
      session={session}
      stats={stats}
      eventTitle={eventLine(session, event)}
      isTablet={isTablet}
      canDelete={canDelete}
      onPress={onPress}
      onDelete={deleteSession}
    />
  );
}
