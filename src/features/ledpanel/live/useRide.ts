import { useEffect, useRef, useState } from 'react';
import { GpsDistanceSource, type GpsStatus } from '@/features/tools/livemap/gpsDistanceSource';

interface Ride {
  metres: number;
  pace: number | null;
  status: GpsStatus;
}

const NONE: Ride = { metres: 0, pace: null, status: 'acquiring' };

/**
 * Distance and pace since the start of a run. The position is also read without one, for whom a live map is to show
 * the rider; the run's distance then stands still.
 */
export function useRide({ isWanted, isRunning }: { isWanted: boolean; isRunning: boolean }) {
  const [ride, setRide] = useState(NONE);
  const [source, setSource] = useState<GpsDistanceSource | null>(null);
  /** What earlier sources of this run have counted: each begins at zero. */
  const counted = useRef(0);
  const total = useRef(0);

  useEffect(() => {
    if (!isWanted) return;
    const started = new GpsDistanceSource();
    counted.current = total.current;
    void started.start(({ metres, status, paceSecondsPerKm }) => {
      if (isRunning) total.current = counted.current + metres;
      setRide({
        metres: total.current,
        pace: isRunning ? (paceSecondsPerKm ?? null) : null,
        status,
      });
    });
    setSource(started);
    return () => {
      started.stop();
      setSource(null);
      setRide((last) => ({ ...last, pace: null }));
    };
  }, [isWanted, isRunning]);

  return {
    ...ride,
    source,
    /** A new run begins at zero. */
    reset: () => {
      total.current = 0;
      counted.current = 0;
      setRide(NONE);
    },
  };
}
