import type { FilmJob, VideoEngine } from '@/platform/video/videoEngine.types';
import { secondsAhead } from '../model/alignment';
import { contentRectPx } from '../model/annotationSpace';
import { outputFrameCount, trimRange } from '../model/exportTimeline';
import { frameSeekTime } from '../model/frameClock';
import { drawAnnotations } from './composition';
import type { CompareClip, CompareExportRequest, ExportRequest, VideoExporter } from './registry';

/** The film of one clip: each of its pictures shows the clip at that moment, however slow it plays. */
function filmOf(request: ExportRequest, path: string): FilmJob {
  const { video, annotations, width, height, frameRate, speed } = request;
  const { startSec, durationSec } = trimRange(video, request.trimStartFrame, request.trimEndFrame);
  return {
    width,
    height,
    frameRate,
    speed,
    frameCount: outputFrameCount(durationSec / speed, frameRate),
    clips: [{ path, startSec, place: { left: 0, top: 0, width, height } }],
    draw: (canvas, [shownSec]) => drawAnnotations(canvas, annotations, shownSec!, width, height),
  };
}

/**
 * Both clips side by side, each in the shape that it has. Clip A sets the time; clip B waits on its first picture
 * until its counterpart comes. The film ends when either clip does.
 */
function comparisonOf(request: CompareExportRequest, pathA: string, pathB: string): FilmJob {
  const { a, b, width, height, frameRate } = request;
  const windowOf = ({ video, trimStartFrame, trimEndFrame }: CompareClip) =>
    trimRange(video, trimStartFrame, trimEndFrame);
  const [windowA, windowB] = [windowOf(a), windowOf(b)];
  const counterpartSec = windowA.startSec + secondsAhead(a, b);
  const endB = windowB.startSec + windowB.durationSec;
  const startB = Math.min(Math.max(counterpartSec, windowB.startSec), endB);
  const waitSec = Math.max(0, windowB.startSec - counterpartSec);
  const durationSec = Math.min(windowA.durationSec, waitSec + endB - startB);
  const half = width / 2;
  const places = [a, b].map(({ video }, index) => {
    const place = contentRectPx(video.width, video.height, half, height);
    return { ...place, left: place.left + index * half };
  });
  return {
    width,
    height,
    frameRate,
    speed: 1,
    frameCount: outputFrameCount(durationSec, frameRate),
    clips: [
      { path: pathA, startSec: windowA.startSec, place: places[0]! },
      { path: pathB, startSec: startB, waitSec, place: places[1]! },
    ],
    draw: (canvas, shownSec) => {
      for (const [index, { annotations }] of [a, b].entries()) {
        const place = places[index]!;
        canvas.save();
        canvas.translate(place.left, place.top);
        drawAnnotations(canvas, annotations, shownSec[index]!, place.width, place.height);
        canvas.restore();
      }
    },
  };
}

export function makeExporter(
  engine: VideoEngine,
  openPath: (videoId: string) => Promise<string>,
): VideoExporter {
  const ignore = () => {};
  return {
    isSupported: () => true,
    export: async (request, onProgress = ignore, signal) =>
      engine.render(filmOf(request, await openPath(request.video.videoId)), onProgress, signal),
    snapshotFrame: async (request, frameIndex) => {
      const { video } = request;
      const film = filmOf(
        { ...request, frameRate: video.fps, speed: 1 },
        await openPath(video.videoId),
      );
      const [clip] = film.clips;
      // The first picture of a film shows the middle of its first frame.
      const startSec = frameSeekTime(frameIndex, video.fps) - 0.5 / video.fps;
      return engine.render(
        { ...film, frameCount: 1, isStill: true, clips: [{ ...clip!, startSec }] },
        ignore,
      );
    },
    exportCompare: async (request, onProgress = ignore, signal) => {
      const { a, b } = request;
      const [pathA, pathB] = await Promise.all([
        openPath(a.video.videoId),
        openPath(b.video.videoId),
      ]);
      return engine.render(comparisonOf(request, pathA, pathB), onProgress, signal);
    },
  };
}
