import { VideoSample } from 'mediabunny';
import { useEffect, useEffectEvent, useLayoutEffect, useRef, useState } from 'react';
import { readFile } from '@/platform/files.web';
import { paceFor } from '@/platform/paceFor';
import { writeFilm } from './filmWriter.web';
import { keptPicture, openVideo, shareReader } from './frameReader.web';
import { smallPictures } from './smallPicture.web';
import type { PictureProps, VideoEngine } from './videoEngine.types';

const MAX_EDGE = 640;
/** Pictures that image views can still load. */
const KEPT_ADDRESSES = 64;

type Shared = Awaited<ReturnType<typeof shareReader>>;

function Picture(props: PictureProps) {
  const { path, fps, index, live, maxEdge = MAX_EDGE, onPlayed, onFailure } = props;
  const canvas = useRef<HTMLCanvasElement>(null);
  const [shared, setShared] = useState<Shared>();
  const fail = useEffectEvent(onFailure);

  // Another view of the clip begins with the picture that the last one had.
  const showKept = useEffectEvent(() => {
    const picture = keptPicture(path, fps, maxEdge, index);
    if (picture) show(canvas.current, picture, picture);
  });
  useLayoutEffect(() => showKept(), []);

  useEffect(() => {
    let isGone = false;
    let opened: Shared | undefined;
    shareReader(path, fps, maxEdge).then(
      (shared) => {
        opened = shared;
        if (isGone) shared.release();
        else setShared(shared);
      },
      (cause) => !isGone && fail(cause),
    );
    return () => {
      isGone = true;
      opened?.release();
      setShared(undefined);
    };
  }, [path, fps, maxEdge]);

  // Two frames at most: the next one to come, and the latest that was wanted.
  const awaited = useRef<{ index: number }[]>([]).current;
  useEffect(() => {
    if (!shared || live) return;
    return () => {
      for (const { index } of awaited.splice(0)) shared.reader.giveUp(index);
    };
  }, [shared, live, awaited]);
  useEffect(() => {
    if (!shared || live) return;
    const { reader } = shared;
    // What lies between them would only cost time.
    const late = awaited.splice(0);
    const next = late.find((each) => !reader.hasPassed(each.index));
    for (const each of late) {
      if (each === next) awaited.push(each);
      else reader.giveUp(each.index);
    }
    const wish = { index };
    awaited.push(wish);
    reader.read(index).then(
      (picture) => {
        const place = awaited.indexOf(wish);
        if (place < 0) return;
        const [older] = awaited.splice(0, place + 1);
        if (older !== wish) reader.giveUp(older!.index);
        // A late picture is better than none.
        show(canvas.current, picture, reader.size);
      },
      (cause) => awaited.includes(wish) && fail(cause),
    );
  }, [shared, index, live, awaited]);

  const player = useRef<Player>(null);
  useEffect(() => {
    const opened = openPlayer(path);
    player.current = opened;
    return opened.close;
  }, [path]);

  const readTime = useEffectEvent(() => (index + 0.5) / fps);
  const keepTime = useEffectEvent((video: HTMLVideoElement, seconds: number) => {
    if (onPlayed) onPlayed(seconds);
    else video.playbackRate = paceFor(readTime() - seconds);
  });
  useEffect(() => {
    if (!shared || !live) return;
    const { reader } = shared;
    return player.current?.play(readTime(), reader, fail, (picture, video, seconds) => {
      show(canvas.current, picture, reader.size);
      keepTime(video, seconds);
    });
  }, [shared, live]);

  return (
    <canvas
      ref={canvas}
      style={{
        position: 'absolute',
        inset: 0,
        width: '100%',
        height: '100%',
        objectFit: 'contain',
      }}
    />
  );
}

function show(
  canvas: HTMLCanvasElement | null,
  picture: CanvasImageSource,
  { width, height }: { width: number; height: number },
): void {
  if (!canvas) return;
  if (canvas.width !== width || canvas.height !== height) Object.assign(canvas, { width, height });
  canvas.getContext('2d')?.drawImage(picture, 0, 0, width, height);
}

type Player = ReturnType<typeof openPlayer>;

/** The browser's own player is the smoothest; its pictures are copied as they come. It is opened ahead of its use. */
function openPlayer(path: string) {
  const video = document.createElement('video');
  video.muted = true;
  video.playsInline = true;
  video.preload = 'auto';
  let url: string | undefined;
  let isClosed = false;
  const opening = readFile(path).then((content) => {
    if (isClosed) return;
    url = URL.createObjectURL(content);
    video.src = url;
  });
  // Whoever plays it hears of a failure.
  opening.catch(() => {});
  return {
    play: (
      startSec: number,
      { size, rotation }: Pick<Shared['reader'], 'size' | 'rotation'>,
      onFailure: (cause: unknown) => void,
      onPicture: (picture: CanvasImageSource, video: HTMLVideoElement, seconds: number) => void,
    ) => {
      let isOver = false;
      let request = 0;
      const small = Object.assign(document.createElement('canvas'), size);
      const paint = smallPictures();
      const copy = async (seconds: number) => {
        // Until the jump to the start has ended, it shows where it was before.
        if (!video.seeking) {
          const sample = new VideoSample(new VideoFrame(video), { rotation });
          const isPainted = await paint(small, sample);
          sample.close();
          if (isOver) return;
          onPicture(isPainted ? small : video, video, seconds);
        }
        awaitPicture();
      };
      const awaitPicture = () => {
        request = video.requestVideoFrameCallback((_now, { mediaTime }) => {
          copy(mediaTime).catch((cause) => !isOver && onFailure(cause));
        });
      };
      const start = async () => {
        await opening;
        if (isOver) return;
        video.currentTime = startSec;
        video.playbackRate = 1;
        awaitPicture();
        await video.play();
      };
      start().catch((cause) => !isOver && onFailure(cause));
      return () => {
        isOver = true;
        video.cancelVideoFrameCallback(request);
        video.pause();
      };
    },
    close: () => {
      isClosed = true;
      video.removeAttribute('src');
      video.load();
      if (url) URL.revokeObjectURL(url);
    },
  };
}

async function addressOf(picture: HTMLCanvasElement): Promise<string> {
  const content = await new Promise<Blob | null>((resolve) =>
    picture.toBlob(resolve, 'image/jpeg', 0.85),
  );
  if (!content) throw new Error('The picture can’t be kept');
  return URL.createObjectURL(content);
}

export const videoEngine: VideoEngine = {
  probe: async (path) => {
    const { input, track } = await openVideo(path);
    try {
      const [width, height, rotation, durationSec] = await Promise.all([
        track.getSquarePixelWidth(),
        track.getSquarePixelHeight(),
        track.getRotation(),
        track.computeDuration(),
      ]);
      return { width, height, rotation, durationSec };
    } finally {
      input.dispose();
    }
  },
  openClip: async (path, fps, maxEdge = MAX_EDGE) => {
    const { reader, release } = await shareReader(path, fps, maxEdge);
    const addresses = new Map<HTMLCanvasElement, Promise<string>>();
    const forget = (address: Promise<string>) => address.then(URL.revokeObjectURL, () => {});
    return {
      frameCount: reader.frameCount,
      decodeFrame: async (index) => {
        const picture = await reader.read(index);
        const address = addresses.get(picture) ?? addressOf(picture);
        addresses.set(picture, address);
        if (addresses.size > KEPT_ADDRESSES) {
          const [oldest] = addresses.keys();
          void forget(addresses.get(oldest!)!);
          addresses.delete(oldest!);
        }
        return { uri: await address };
      },
      release: () => {
        release();
        for (const address of addresses.values()) void forget(address);
      },
    };
  },
  Picture,
  render: writeFilm,
};
