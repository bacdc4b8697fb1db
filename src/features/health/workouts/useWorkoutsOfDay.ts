import { useFocusEffect } from '@react-navigation/native';
import { useCallback, useEffect, useRef, useState } from 'react';
import { parseDate } from '@/shared/days';
import type { HealthWorkout } from '../store/healthStoreTypes';
import { getAvailableWorkoutsWithHR, type WorkoutFetchError } from './availableWorkouts';

interface Loaded {
  day: string;
  workouts: HealthWorkout[];
  error?: WorkoutFetchError;
}

/** What the health store has of a day, read again with each return to the screen. */
export function useWorkoutsOfDay(day: string, maxHR: number) {
  const [loaded, setLoaded] = useState<Loaded | null>(null);
  const [isReading, setIsReading] = useState(true);
  const latest = useRef(0);

  const refresh = useCallback(async () => {
    latest.current += 1;
    const own = latest.current;
    setIsReading(true);
    const result = await getAvailableWorkoutsWithHR(parseDate(day), [], maxHR);
    // A later one answers for another day, or has the newer state.
    if (own !== latest.current) return;
    setLoaded({ day, ...result });
    setIsReading(false);
  }, [day, maxHR]);

  useFocusEffect(useCallback(() => void refresh(), [refresh]));
  useEffect(
    () => () => {
      latest.current += 1;
    },
    [],
  );
  return { loaded: loaded?.day === day ? loaded : null, isReading, refresh };
}
