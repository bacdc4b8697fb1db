import { requireNativeModule } from 'expo';
import { useVideoPlayer, VideoView } from 'expo-video';
import { useEffect, useEffectEvent } from 'react';
import { StyleSheet } from 'react-native';
import { files } from '@/platform/files';
import { paceFor } from '@/platform/paceFor';
import { recordDrawing } from './filmDrawing';
import { films } from './films';
import type { PictureProps, VideoEngine, VideoMetadata } from './videoEngine.types';

const MAX_EDGE = 640;

/** `modules/film-engine` */
interface FilmEngine {
  probe(path: string): Promise<VideoMetadata>;
  /** The address of an image file with the picture that begins nearest to that moment. */
  pictureAt(path: string, seconds: number, maxEdge: number): Promise<string>;
  forgetPictures(path: string): Promise<void>;
  /** Both get a `FilmJob` as JSON, with its drawings and the address (`path`) for the file, which they give back. */
  writeStill(job: string): Promise<string>;
  writeFilm(job: string): Promise<string>;
  /** The film at that address is no longer wanted: its writer rejects, and leaves no file. */
  stopFilm(path: string): Promise<void>;
  addListener(event: 'progress', listen: (event: { share: number }) => void): { remove(): void };
}

const native = requireNativeModule<FilmEngine>('FilmEngine');

/** The system's player seeks exactly, and plays by itself. */
function Picture({ path, fps, index, live, onPlayed, onFailure }: PictureProps) {
  const player = useVideoPlayer(path, (created) => {
    created.muted = true;
    created.timeUpdateEventInterval = 0.1;
    created.seekTolerance = { toleranceBefore: 0, toleranceAfter: 0 };
  });
  // After a jump it shows the first picture that begins then or later.
  const seconds = Math.max(0, index - 0.5) / fps;
  const fail = useEffectEvent(onFailure);

  useEffect(() => {
    const listening = player.addListener('statusChange', ({ error }) => error && fail(error));
    return () => listening.remove();
  }, [player]);

  const keepTime = useEffectEvent((time: number) => {
    if (!live) return;
    if (onPlayed) onPlayed(time);
    else player.playbackRate = paceFor(seconds - time);
  });
  useEffect(() => {
    const listening = player.addListener('timeUpdate', ({ currentTime }) => keepTime(currentTime));
    return () => listening.remove();
  }, [player]);

  useEffect(() => {
    if (!live) player.currentTime = seconds;
  }, [player, live, seconds]);

  const start = useEffectEvent(() => {
    player.currentTime = seconds;
    player.play();
  });
  useEffect(() => {
    if (!live) return;
    start();
    return () => player.pause();
  }, [player, live]);

  return (
    <VideoView
      player={player}
      style={StyleSheet.absoluteFill}
      contentFit="contain"
      nativeControls={false}
      surfaceType="textureView"
    />
  );
}

export const videoEngine: VideoEngine = {
  probe: native.probe,
  openClip: async (path, fps, maxEdge = MAX_EDGE) => {
    const { durationSec } = await native.probe(path);
    return {
      frameCount: Math.max(1, Math.round(durationSec * fps)),
      decodeFrame: async (index) => ({
        // Nearest to the middle of a frame could be the next one.
        uri: await native.pictureAt(path, (index + 0.25) / fps, maxEdge),
      }),
      release: () => void native.forgetPictures(path),
    };
  },
  Picture,
  render: async (job, onProgress, signal) => {
    if (signal?.aborted) throw new Error('Stopped');
    const path = files.documentsUri + films.newPath(job.isStill ? 'jpg' : 'mp4');
    const text = JSON.stringify({ ...job, path, drawings: recordDrawing(job) });
    if (job.isStill) return native.writeStill(text);
    const listening = native.addListener('progress', ({ share }) => onProgress(share));
    const stop = () => void native.stopFilm(path);
    signal?.addEventListener('abort', stop);
    try {
      return await native.writeFilm(text);
    } finally {
      signal?.removeEventListener('abort', stop);
      listening.remove();
    }
  },
};
