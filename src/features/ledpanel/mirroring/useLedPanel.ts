import { useCallback, useEffect, useState } from 'react';
import { useStore } from '@/data/store/useStore';
import type { Shot, Stance } from '@/features/shooting/model/shot';
import { ledPanelState, panelRefreshMs } from '../ledPanelState';
import { ledPanelService } from '../service/ledPanelService';
import { PictureFeed } from '../service/PictureFeed';

interface Target {
  shots: readonly Shot[];
  stance: Stance;
}

/** Shows one screen's target on the connected panel, which it takes from any other tool. */
export function useLedPanel() {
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
  return {
    isMirroring,
    isBehind: isMirroring && isBehind,
    toggleMirroring: () =>
      setIsMirroring(!isMirroring && ledPanelState.tryClaimOwnership('shooting')),
    sendTarget: useCallback((target: Target) => feed.show(target), [feed]),
  };
}

async function mirrorTarget({ shots, stance }: Target): Promise<boolean> {
  const panel = useStore.getState().ledPanelDevice;
  if (!panel || !ledPanelState.isOwner('shooting')) return true;
  const isShown = await ledPanelService.displayTarget(shots, stance, panel.geometry);
  // A device that speaks another language will never show it.
  return isShown || !panel.protocolSupported;
}
