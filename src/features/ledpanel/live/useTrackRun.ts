import { useState } from 'react';
import { useStore } from '@/data/store/useStore';
import { ledPanelState } from '../ledPanelState';
import { type PanelReading, parseOffsetKm } from '../model/panelReadouts';
import { useRide } from './useRide';
import { useTrackClock } from './useTrackClock';

/** What a live map gets with each position. */
export interface RunReadings {
  distanceMetres: number | null;
  elapsedSeconds: number | null;
}

const NO_READINGS: RunReadings = { distanceMetres: null, elapsedSeconds: null };

export type TrackRun = ReturnType<typeof useTrackRun>;

/** One run on the track. It goes on while the panel shows something else. */
export function useTrackRun(isSharing: boolean) {
  const [readings, setReadings] = useState<PanelReading[]>(['time']);
  const [countdownSeconds, setCountdownSeconds] = useState(10);
  const [offset, setOffset] = useState('');
  const [finished, setFinished] = useState(NO_READINGS);
  const isSlowPanel = useStore((state) => state.ledPanelDevice?.protocol === 'iledcolor');
  const clock = useTrackClock(countdownSeconds);
  const { isRunning, plan } = clock;
  const needsGps = readings.includes('distance') || readings.includes('pace');
  const ride = useRide({ isWanted: isSharing || (isRunning && needsGps), isRunning });
  const metres = parseOffsetKm(offset) + ride.metres;
  const elapsedSeconds = plan.phase === 'countup' ? plan.seconds : 0;

  return {
    clock,
    ride,
    metres,
    readings,
    countdownSeconds,
    offset,
    isSlowPanel,
    /** Those of the last run until the next one begins. */
    told: isRunning ? { distanceMetres: metres, elapsedSeconds } : finished,
    setOffset,
    setCountdownSeconds,
    toggleReading: (reading: PanelReading) =>
      setReadings((now) =>
        now.includes(reading) ? now.filter((each) => each !== reading) : [...now, reading],
      ),
    forget: () => setFinished(NO_READINGS),
    start: () => {
      setFinished(NO_READINGS);
      ride.reset();
      clock.start();
    },
    stop: () => {
      const isUnderWay = plan.phase === 'countup';
      setFinished(isUnderWay ? { distanceMetres: metres, elapsedSeconds } : NO_READINGS);
      clock.stop();
      void clearPanel();
    },
  };
}

/** Not while the recorder shows its target there. */
async function clearPanel(): Promise<void> {
  if (!useStore.getState().ledPanelDevice || !ledPanelState.tryClaimOwnership('training')) return;
  const { ledPanelService } = await import('../service/ledPanelService');
  await ledPanelService.clearDisplay();
  ledPanelState.releaseOwnership('training');
}
