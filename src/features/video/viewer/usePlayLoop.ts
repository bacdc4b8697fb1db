import { useCallback, useEffect, useEffectEvent, useRef } from 'react';
import type { FrameController } from '../engine/useFrameSource';
import { playbackStartFrame } from '../model/frameClock';

interface Playing {
  controller: FrameController;
  isPlaying: boolean;
  speed: number;
  /** A picture that plays by itself sets the time. */
  isLive: boolean;
  onEnd: () => void;
}

/** So long a live picture may take to start; then the clock runs without it. */
const PATIENCE_MS = 1000;

/**
 * Moves the frame by the clock, not by the decoder: what comes too late is left out. Gives what a live picture
 * tells its time to, so that drawings stay on what it really shows.
 */
export function usePlayLoop(playing: Playing): (seconds: number) => void {
  const { controller, isPlaying, speed, isLive, onEnd } = playing;
  /** When the clip was at which frame, which may lie between two. */
  const known = useRef({ at: 0, frame: 0 }).current;

  const begin = useEffectEvent(() => {
    known.frame = playbackStartFrame(controller.index, controller.range);
    known.at = Date.now() + (isLive ? PATIENCE_MS : 0);
  });
  /** Whether it goes on. */
  const show = useEffectEvent(() => {
    const { range, fps, goTo, index } = controller;
    const elapsed = (Math.max(0, Date.now() - known.at) / 1000) * speed;
    const target = Math.round(known.frame + elapsed * fps);
    const isOver = target >= range.end;
    if (isOver) onEnd();
    if (target !== index) goTo(isOver ? range.end : target);
    return !isOver;
  });

  // biome-ignore lint/correctness/useExhaustiveDependencies: at another speed it starts anew, from the present frame
  useEffect(() => {
    if (!isPlaying) return;
    begin();
    let request = 0;
    const tick = () => {
      if (show()) request = requestAnimationFrame(tick);
    };
    request = requestAnimationFrame(tick);
    return () => cancelAnimationFrame(request);
  }, [isPlaying, speed]);

  const { fps } = controller;
  return useCallback(
    (seconds) => {
      known.at = Date.now();
      // The frame whose middle the picture covers.
      known.frame = Math.ceil(seconds * fps - 0.5);
    },
    [known, fps],
  );
}
