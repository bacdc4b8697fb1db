import { useStore } from '@/data/store/useStore';
import { useToday } from '@/ui/hooks/useToday';
import { currentAvailabilityIn } from '../model/availability';

/** Whether the athlete is ill, injured or away today: nobody is then told to train. */
export function useIsAway(athleteId: string): boolean {
  const today = useToday();
  return useStore(
    (state) => currentAvailabilityIn(state.athleteAvailabilities, athleteId, today) !== null,
  );
}
