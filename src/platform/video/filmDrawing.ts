import type { FilmCanvas, FilmJob } from './videoEngine.types';

type Call = {
  [Name in keyof FilmCanvas]: [Name, ...Parameters<FilmCanvas[Name]>];
}[keyof FilmCanvas];

/** What is drawn from this film picture on, until the next drawing. */
export interface Drawing {
  fromFrame: number;
  calls: Call[];
}

export function recordCalls(draw: (canvas: FilmCanvas) => void): Call[] {
  const calls: Call[] = [];
  const note =
    (name: keyof FilmCanvas) =>
    (...parts: unknown[]) =>
      void calls.push([name, ...parts] as unknown as Call);
  draw({
    save: note('save'),
    restore: note('restore'),
    translate: note('translate'),
    line: note('line'),
    dot: note('dot'),
    text: note('text'),
  });
  return calls;
}

/** The drawings of a whole film, for a writer that can't call back: most of its pictures share theirs. */
export function recordDrawing(job: FilmJob): Drawing[] {
  const drawings: Drawing[] = [];
  let last = '';
  for (let frame = 0; frame < job.frameCount; frame += 1) {
    const elapsed = ((frame + 0.5) / job.frameRate) * job.speed;
    const shownSec = job.clips.map(
      ({ startSec, waitSec = 0 }) => startSec + Math.max(0, elapsed - waitSec),
    );
    const calls = recordCalls((canvas) => job.draw(canvas, shownSec));
    const text = JSON.stringify(calls);
    if (text !== last) drawings.push({ fromFrame: frame, calls });
    last = text;
  }
  return drawings;
}
