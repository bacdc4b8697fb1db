import { useCallback, useEffect, useRef, useState } from 'react';
import { useStore } from '@/data/store/useStore';
import { type LedPanelOwner, ledPanelState, panelRefreshMs } from './ledPanelState';
import type { PanelGeometry } from './model/ledPanelDevice';
import { PictureFeed } from './service/PictureFeed';

export type PanelAnswer = 'shown' | 'failed' | 'busy' | 'inUse';

/** Why a tool could not have the panel: the recorder shows its target there, or another tool something else. */
export const whoHasPanel = (): PanelAnswer =>
  ledPanelState.isOwner('shooting') ? 'busy' : 'inUse';

type Service = typeof import('./service/ledPanelService').ledPanelService;

interface Options<Picture> {
  owner: LedPanelOwner;
  /** Null shows nothing more; what the panel has stays. */
  picture: Picture | null;
  /** Two pictures with the same key look the same. */
  keyOf: (picture: Picture) => string;
  draw: (service: Service, picture: Picture, geometry: PanelGeometry) => Promise<boolean>;
  /** Else the last picture stays when the tool is left. */
  clearsAtEnd?: boolean;
}

/**
 * Keeps a tool's newest picture on the panel, as long as the tool is shown: also after the recorder has had the panel,
 * after a failed picture and after a new connection. Tells how it went.
 */
export function usePanelFeed<Picture>(options: Options<Picture>) {
  const { owner, picture, keyOf, draw, clearsAtEnd = false } = options;
  const device = useStore((state) => state.ledPanelDevice);
  const [answer, setAnswer] = useState<PanelAnswer | null>(null);
  const [feed, setFeed] = useState<PictureFeed<Picture> | null>(null);
  const latest = useRef({ picture, draw });
  latest.current = { picture, draw };
  const isShowing = picture !== null;

  useEffect(() => {
    if (!device || !isShowing) return;
    let isOver = false;
    const tell = (next: PanelAnswer) => {
      if (!isOver) setAnswer(next);
      return next === 'shown';
    };
    void import('./service/ledPanelService').then(({ ledPanelService }) => {
      if (isOver) return;
      const send = async (shown: Picture) => {
        // What is still under way must not take the panel from whoever comes next.
        if (isOver) return true;
        if (!ledPanelState.tryClaimOwnership(owner)) return tell(whoHasPanel());
        const isSent = await latest.current.draw(ledPanelService, shown, device.geometry);
        return tell(isSent ? 'shown' : 'failed');
      };
      setFeed(new PictureFeed(send, panelRefreshMs(ledPanelService.panelProtocol)));
    });
    return () => {
      isOver = true;
      setFeed((old) => {
        old?.stop();
        return null;
      });
      setAnswer(null);
      if (clearsAtEnd && ledPanelState.isOwner(owner)) {
        void import('./service/ledPanelService').then((module) =>
          module.ledPanelService.clearDisplay(),
        );
      }
      ledPanelState.releaseOwnership(owner);
    };
  }, [device, owner, isShowing, clearsAtEnd]);

  const key = picture === null ? null : keyOf(picture);
  const show = useCallback(() => {
    const { picture: newest } = latest.current;
    if (newest !== null) feed?.show(newest);
  }, [feed]);
  // biome-ignore lint/correctness/useExhaustiveDependencies: a new picture is shown, and the same one is not shown again
  useEffect(show, [show, key]);
  useEffect(
    () => ledPanelState.subscribeOwnerChange((now) => now !== owner && show()),
    [show, owner],
  );
  return { answer, showAgain: show };
}
