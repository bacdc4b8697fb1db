import { type NavigationProp, useNavigation } from '@react-navigation/native';
import { rowsBy } from '@/data/rows';
import { filterLiveSessions } from '@/features/shooting/model/liveSessions';
import type { ShootingSession } from '@/features/shooting/model/shootingSession';
import type { ScreenRoutes } from '@/shared/routes';
import { useSeenState } from '@/ui/hooks/useSeenState';

/** The shootings with these ids, as far as the device has them, and the way to each. */
export function useLinkedSessions(ids: readonly string[]) {
  const navigation = useNavigation<NavigationProp<ScreenRoutes>>();
  const all = useSeenState((state) => state.shootingSessions);
  return {
    sessions: filterLiveSessions(ids.flatMap((id) => rowsBy(all, 'id', id))),
    open: ({ id, athlete_id }: ShootingSession) =>
      navigation.navigate('ShootingSession', { sessionId: id, athleteId: athlete_id }),
  };
}
