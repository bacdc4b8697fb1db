import { useIsFocused } from '@react-navigation/native';
import { useEffect, useEffectEvent, useRef, useState } from 'react';
import { onRest, onTakeOver } from '@/data/readAfresh';
import { useStore } from '@/data/store/useStore';
import type { GpsDistanceSource } from '@/features/tools/livemap/gpsDistanceSource';
import { liveMapBroadcaster } from '@/features/tools/livemap/liveMapBroadcaster';
import { useIsInForeground } from '@/features/video/viewer/useScreenActive';
import { haptics } from '@/ui/haptics';
import type { RunReadings } from './useTrackRun';

/** Whoever was away from the app for longer is off the map; another of its screens only pauses. */
const LONGEST_ABSENCE_MS = 600_000;

export type LiveSharing = ReturnType<typeof useLiveSharing>;

/** The rider's place on a live map: sent only while the screen is in front and the user wants it. */
export function useLiveSharing() {
  const [map, setMap] = useState(() => liveMapBroadcaster.getState());
  useEffect(() => liveMapBroadcaster.subscribe(setMap), []);
  const mapId = map.session?.liveMapId ?? null;
  /** The map that the user shares with: another one, or none, ends it. */
  const [sharedMapId, setSharedMapId] = useState<typeof mapId>(null);
  const isOn = sharedMapId !== null && sharedMapId === mapId;
  const [wasAway, setWasAway] = useState(false);
  const [isEndDismissed, setIsEndDismissed] = useState(false);
  const isTabResting = useTabRests();
  const isAppInFront = useIsInForeground() && !isTabResting;
  const isLive = useIsFocused() && isAppInFront && isOn;
  const isOnline = useStore((state) => state.isOnline);

  useEffect(() => {
    if (mapId === null) return;
    setWasAway(false);
    setIsEndDismissed(false);
  }, [mapId]);

  // Whoever comes out of the woods is seen at once: the next try may be five minutes off.
  // biome-ignore lint/correctness/useExhaustiveDependencies: a network that comes back begins anew
  useEffect(() => {
    if (mapId === null) return;
    liveMapBroadcaster.pause();
    if (isLive) liveMapBroadcaster.resume();
  }, [mapId, isLive, isOnline]);

  const leftAt = useRef<number | null>(null);
  const comeBack = useEffectEvent(() => {
    const isLong = leftAt.current !== null && Date.now() - leftAt.current > LONGEST_ABSENCE_MS;
    leftAt.current = null;
    if (!isLong || !isOn) return;
    setSharedMapId(null);
    setWasAway(true);
    void liveMapBroadcaster.stop();
  });
  useEffect(() => {
    if (isAppInFront) comeBack();
    else leftAt.current ??= Date.now();
  }, [isAppInFront]);

  const close = useEffectEvent(() => {
    if (isOn) void liveMapBroadcaster.stop();
  });
  useEffect(() => () => close(), []);

  return {
    ...map,
    isOn,
    isLive,
    notice: wasAway
      ? ('away' as const)
      : !map.session && map.lastError === 'ended' && !isEndDismissed
        ? ('ended' as const)
        : null,
    toggle: () => {
      haptics.light();
      setSharedMapId(isOn ? null : mapId);
    },
    leave: () => {
      haptics.light();
      setSharedMapId(null);
      setWasAway(false);
      void liveMapBroadcaster.stop();
    },
    dismiss: () => {
      setWasAway(false);
      setIsEndDismissed(true);
    },
  };
}

/** A tab in a visible window may rest beside another one that works. */
function useTabRests(): boolean {
  const [isResting, setIsResting] = useState(false);
  useEffect(() => {
    const stops = [onRest(() => setIsResting(true)), onTakeOver(async () => setIsResting(false))];
    return () => {
      for (const stop of stops) stop();
    };
  }, []);
  return isResting;
}

/** Every position goes out with the readings of its moment. */
export function useSentPositions(
  isLive: boolean,
  source: GpsDistanceSource | null,
  readings: RunReadings,
): void {
  const readingsNow = useEffectEvent(() => readings);
  useEffect(() => {
    if (!isLive || !source) return;
    source.setFixSink((fix) => liveMapBroadcaster.submit(fix, readingsNow()));
    return () => source.setFixSink(null);
  }, [isLive, source]);
}
