import { useMemo } from 'react';
import { rowsBy } from '@/data/rows';
import { useStore } from '@/data/store/useStore';
import { SwipeableShootingSessionRow } from '@/features/shooting/components/SwipeableShootingSessionRow';
import { deleteSession } from '@/features/shooting/deleteSession';
import { stanceOfSession, stanceSessionTotals } from '@/features/shooting/model/sessionStance';
import type { ShootingSession } from '@/features/shooting/model/shootingSession';
import { useResponsive } from '@/ui/responsive';
import { eventLine } from '../listedSessions';

interface Props {
  session: ShootingSession;
  canDelete: boolean;
  /** Undefined while no sessions are being picked. */
  isSelected: boolean | undefined;
  onSelect: (session: ShootingSession) => void;
  onPress: (session: ShootingSession) => void;
}

/** Counts the shots of its session alone, once it is on the screen. */
export function AthleteSessionRow({ session, canDelete, isSelected, ...handlers }: Props) {
  const { isTablet } = useResponsive();
  const shots = useStore((state) => rowsBy(state.shots, 'shooting_session_id', session.id));
  const event = useStore((state) => rowsBy(state.events, 'id', session.event_id)[0]);
  const stats = useMemo(() => {
    const { shots: total, hits } = stanceSessionTotals(session, shots, 'both');
    return { total, hits, stance: stanceOfSession(session, shots) };
  }, [session, shots]);
  return (
    <SwipeableShootingSessionRow
      session={session}
      stats={stats}
      eventTitle={eventLine(session, event)}
      isTablet={isTablet}
      canDelete={canDelete}
      selected={isSelected}
      selectionMode={isSelected !== undefined}
      {...handlers}
      onDelete={deleteSession}
    />
  );
}
