import { useCallback, useEffect, useState } from 'react';
import { useStore } from '@/data/store/useStore';
import type { Shot, Stance } from '@/features/shooting/model/shot';
import { ledPanelState, panelRefreshMs } from '../ledPanelState';
import { DEFAULT_GEOMETRY } from '../model/panelGeometry';
import { ledPanelService } from '../service/ledPanelService';
import { PictureFeed } from '../service/PictureFeed';

interface Target {
  shots: readonly Shot[];
  stance: Stance;
}

/** Shows one screen's target on the connected panel, which it takes from any other tool. */
export function useLedPanel() {
  const isConnected = useStore((state) => state.ledPanelConnected);
  const geometry = useStore((state) => state.ledPanelDevice?.geometry ?? DEFAULT_GEOMETRY);
  const [isMirroring, setIsMirroring] = useState(false);
  /** The panel did not take the newest target, and shows an older one. */
  const [isBehind, setIsBehind] = useState(false);
  const [feed] = useState(() => {
    const send = async (target: Target) => {
      const isShown = await mirrorTarget(target);
      setIsBehind(!isShown);
      return isShown;
    };
    return new PictureFeed(send, panelRefreshMs(ledPanelService.panelProtocol));
  });
  useEffect(() => {
    if (!isMirroring) return;
    return () => {
      feed.stop();
      ledPanelState.releaseOwnership('shooting');
    };
  }, [isMirroring, feed]);
  useEffect(() => {
    if (!isConnected) setIsMirroring(false);
  }, [isConnected]);
  return {
    isConnected,
    geometry,
    isMirroring,
    isBehind: isMirroring && isBehind,
    toggleMirroring: () =>
      setIsMirroring(isConnected && !isMirroring && ledPanelState.tryClaimOwnership('shooting')),
    sendTarget: useCallback(
      (shots: readonly Shot[], stance: Stance) => feed.show({ shots, stance }),
      [feed],
    ),
    clearDisplay: ledPanelService.clearDisplay,
  };
}

async function mirrorTarget({ shots, stance }: Target): Promise<boolean> {
  const panel = useStore.getState().ledPanelDevice;
  if (!panel || !ledPanelState.isOwner('shooting')) return true;
  const isShown = await ledPanelService.displayTarget(shots, stance, panel.geometry);
  // A device that speaks another language will never show it.
  return isShown || !panel.protocolSupported;
}
