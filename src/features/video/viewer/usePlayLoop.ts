import { useEffect, useEffectEvent } from 'react';
import type { FrameController } from '../engine/useFrameSource';
import { playbackStartFrame } from '../model/frameClock';

/** Moves the frame by the clock, not by the decoder: what comes too late is left out. */
export function usePlayLoop(
  controller: FrameController,
  isPlaying: boolean,
  speed: number,
  onEnd: () => void,
): void {
  const startFrame = useEffectEvent(() => playbackStartFrame(controller.index, controller.range));
  /** Whether it goes on. */
  const show = useEffectEvent((startedAt: number, from: number, shown: { frame: number }) => {
    const { range, fps, goTo } = controller;
    const elapsed = ((Date.now() - startedAt) / 1000) * speed;
    const target = from + Math.round(elapsed * fps);
    if (target >= range.end) {
      goTo(range.end);
      onEnd();
      return false;
    }
    if (target !== shown.frame) goTo(target);
    shown.frame = target;
    return true;
  });

  // biome-ignore lint/correctness/useExhaustiveDependencies: at another speed it starts anew, from the present frame
  useEffect(() => {
    if (!isPlaying) return;
    const startedAt = Date.now();
    const from = startFrame();
    const shown = { frame: -1 };
    let request = 0;
    const tick = () => {
      if (show(startedAt, from, shown)) request = requestAnimationFrame(tick);
    };
    request = requestAnimationFrame(tick);
    return () => cancelAnimationFrame(request);
  }, [isPlaying, speed]);
}
