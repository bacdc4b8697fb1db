import { requireNativeModule } from 'expo';
import { useVideoPlayer, VideoView } from 'expo-video';
import { useEffect, useEffectEvent } from 'react';
import { StyleSheet } from 'react-native';
import { recordDrawing } from './filmDrawing';
import type { FilmJob, PictureProps, VideoEngine, VideoMetadata } from './videoEngine.types';

const MAX_EDGE = 640;

type Film = Omit<FilmJob, 'draw'> & { drawings: ReturnType<typeof recordDrawing> };

/** `modules/film-engine` */
interface FilmEngine {
  probe(path: string): Promise<VideoMetadata>;
  /** The address of an image file with what the clip shows at that moment. */
  pictureAt(path: string, seconds: number, maxEdge: number): Promise<string>;
  forgetPictures(path: string): Promise<void>;
  render(film: Film): Promise<string>;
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
  const seconds = (index + 0.5) / fps;
  const fail = useEffectEvent(onFailure);

  useEffect(() => {
    const listening = player.addListener('statusChange', ({ error }) => error && fail(error));
    return () => listening.remove();
  }, [player]);

  const tellPlayed = useEffectEvent((time: number) => live && onPlayed?.(time));
  useEffect(() => {
    const listening = player.addListener('timeUpdate', ({ currentTime }) =>
      tellPlayed(currentTime),
    );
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
        uri: await native.pictureAt(path, (index + 0.5) / fps, maxEdge),
      }),
      release: () => void native.forgetPictures(path),
    };
  },
  Picture,
  render: async (job, onProgress) => {
    const { draw, ...film } = job;
    const listening = native.addListener('progress', ({ share }) => onProgress(share));
    try {
      return await native.render({ ...film, drawings: recordDrawing(job) });
    } finally {
      listening.remove();
    }
  },
};
