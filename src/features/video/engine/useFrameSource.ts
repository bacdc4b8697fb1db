import { useCallback, useEffect, useEffectEvent, useMemo, useRef, useState } from 'react';
import type { DecodedFrame } from '@/platform/video/videoEngine.types';
import { logger } from '@/shared/logger';
import {
  clampFrameInRange,
  type FrameRange,
  frameToTime,
  rangeCount,
  resolveRange,
  scrubToFrameInRange,
} from '../model/frameClock';
import { DEFAULT_FRAME_RATE } from '../model/slotIdentity';
import type { VideoRef } from '../model/videoProject';
import type { Trim } from '../model/viewerSettings';
import { createFrameCache, type FrameCache } from './frameCache';
import { getFrameSourceFactory } from './registry';

export interface FrameController {
  index: number;
  /** The last picture stays until the next one is decoded. */
  image: DecodedFrame | null;
  frameCount: number;
  /** Playback stays inside the trim. */
  range: FrameRange;
  /** The frame may move in it. */
  navRange: FrameRange;
  trimmedCount: number;
  fps: number;
  /** Seconds of the clip at which the frame begins: the time of its annotations. */
  time: number;
  loading: boolean;
  /** All three give the frame that it comes to. */
  goTo: (frame: number) => number;
  step: (delta: number) => number;
  scrubTo: (share: number) => number;
}

interface Options {
  scrubOutsideTrim?: boolean;
  /** The screen shows the clip itself, and needs no decoded pictures. */
  hasLivePicture?: boolean;
}

/** The frames of one clip, for the screen that steps through them. */
export function useFrameSource(
  video: VideoRef | undefined,
  trim: Trim,
  { scrubOutsideTrim = false, hasLivePicture = false }: Options = {},
): FrameController {
  const frameCount = video?.fingerprint.frameCount ?? 0;
  const fps = video?.fps ?? DEFAULT_FRAME_RATE;
  const { start, end } = trim;
  const range = useMemo(() => resolveRange(frameCount, start, end), [frameCount, start, end]);
  const navRange = useMemo(
    () => (scrubOutsideTrim ? resolveRange(frameCount) : range),
    [frameCount, range, scrubOutsideTrim],
  );
  const [index, setIndex] = useState(range.start);
  const [image, setImage] = useState<DecodedFrame | null>(null);
  const [loading, setLoading] = useState(false);
  const cache = useRef<FrameCache | null>(null);
  // Two quick steps move two frames, though the screen has drawn none of them.
  const current = useRef(range.start);
  /** Of several wanted frames the latest one is shown. */
  const requests = useRef(0);

  const move = useCallback((frame: number) => {
    current.current = frame;
    setIndex(frame);
    if (!cache.current) return;
    requests.current += 1;
    const request = requests.current;
    void cache.current.prefetch(frame).then((picture) => {
      if (request === requests.current) setImage(picture);
    });
  }, []);

  const open = useEffectEvent((clip: VideoRef | undefined) => {
    requests.current += 1;
    current.current = range.start;
    setIndex(range.start);
    setImage(null);
    const isDecoded = clip !== undefined && !hasLivePicture;
    setLoading(isDecoded);
    if (!isDecoded) return;
    let isOver = false;
    let opened: FrameCache | null = null;
    const load = async () => {
      try {
        const source = await getFrameSourceFactory().open(clip);
        if (isOver) return source.release();
        opened = createFrameCache(source);
        cache.current = opened;
        const request = requests.current;
        // What the user has moved to meanwhile.
        const picture = await opened.prefetch(current.current);
        if (!isOver && request === requests.current) setImage(picture);
      } catch (error) {
        // The viewer shows the frame's number instead.
        logger.warn('[VideoAnalyzer] A clip can not be shown:', error);
      }
      if (!isOver) setLoading(false);
    };
    void load();
    return () => {
      isOver = true;
      opened?.release();
      cache.current = null;
    };
  });
  useEffect(() => open(video), [video]);

  useEffect(() => {
    const nearest = clampFrameInRange(current.current, navRange);
    if (nearest !== current.current) move(nearest);
  }, [navRange, move]);

  const moves = useMemo(() => {
    const goTo = (frame: number) => {
      const target = clampFrameInRange(frame, navRange);
      move(target);
      return target;
    };
    return {
      goTo,
      step: (delta: number) => goTo(current.current + delta),
      scrubTo: (share: number) => goTo(scrubToFrameInRange(share, navRange)),
    };
  }, [move, navRange]);

  return {
    index,
    image,
    frameCount,
    range,
    navRange,
    trimmedCount: frameCount > 0 ? rangeCount(range) : 0,
    fps,
    time: frameToTime(index, fps),
    loading,
    ...moves,
  };
}
