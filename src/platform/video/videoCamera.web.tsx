import { useEffect, useEffectEvent, useRef } from 'react';
import { recordParts } from './cutRecordings.web';
import type { CameraViewProps, ReadyCamera, VideoCamera } from './videoCamera.types';

const openCamera = ({ width, height, fps }: Pick<CameraViewProps, 'width' | 'height' | 'fps'>) =>
  // Wishes: a laptop's only camera looks at its user.
  navigator.mediaDevices.getUserMedia({
    video: { facingMode: 'environment', width, height, frameRate: fps },
  });

const close = (stream: MediaStream) => {
  for (const track of stream.getTracks()) track.stop();
};

/** The first that the browser can write. In "avc3" pictures may change their size: phones are turned as they film. */
const FILM_TYPES = [
  'video/mp4;codecs=avc3.640033',
  'video/mp4;codecs=avc1.640033',
  'video/mp4',
  'video/webm;codecs=vp9',
  '',
];
/** Browsers would take 2.5 million a second for any film, and a moving rifle blurs. */
const BITS_PER_PIXEL = 0.15;
/** What a reload may cost. A part of an MP4 begins with a key frame. */
const PART_MS = 1000;

const cameraOf = (stream: MediaStream): ReadyCamera => ({
  record: async (note, onFinished, onFailure) => {
    const {
      width = 1280,
      height = 720,
      frameRate = 30,
    } = stream.getVideoTracks()[0]!.getSettings();
    const options: MediaRecorderOptions & { videoKeyFrameIntervalDuration: number } = {
      mimeType: FILM_TYPES.find((type) => MediaRecorder.isTypeSupported(type)),
      videoBitsPerSecond: Math.round(width * height * frameRate * BITS_PER_PIXEL),
      videoKeyFrameIntervalDuration: PART_MS,
    };
    const recorder = new MediaRecorder(stream, options);
    const stop = async () => {
      if (recorder.state !== 'inactive') recorder.stop();
    };
    const film = recordParts(note, stop);
    recorder.ondataavailable = ({ data }) => film.add(data);
    recorder.onerror = (event) => onFailure((event as ErrorEvent).error ?? event);
    recorder.onstop = () => onFinished(film.finish());
    await new Promise((resolve) => {
      recorder.onstart = resolve;
      recorder.start(PART_MS);
    });
    return { stop };
  },
});

function View(props: CameraViewProps) {
  const { isActive, width, height, fps } = props;
  const video = useRef<HTMLVideoElement>(null);
  const tellRates = useEffectEvent(props.onRates);
  const tellReady = useEffectEvent(props.onReady);
  const tellFailure = useEffectEvent(props.onFailure);

  useEffect(() => {
    if (!isActive) return;
    let isOver = false;
    let stream: MediaStream | undefined;
    const start = async () => {
      stream = await openCamera({ width, height, fps });
      if (isOver) return close(stream);
      const { frameRate } = stream.getVideoTracks()[0]!.getCapabilities?.() ?? {};
      const { min = 1, max = 30 } = frameRate ?? {};
      tellRates([{ min, max }]);
      video.current!.srcObject = stream;
      await video.current!.play();
      if (!isOver) tellReady(cameraOf(stream));
    };
    start().catch((cause) => {
      if (isOver) return;
      if (cause instanceof DOMException && cause.name === 'NotFoundError') tellRates(null);
      else tellFailure(cause);
    });
    return () => {
      isOver = true;
      tellReady(null);
      // A recording ends with it, and is kept.
      if (stream) close(stream);
    };
  }, [isActive, width, height, fps]);

  return (
    <video
      ref={video}
      muted
      playsInline
      onResize={({ currentTarget: { videoWidth, videoHeight } }) =>
        props.onPicture({ width: videoWidth, height: videoHeight })
      }
      style={{ width: '100%', height: '100%', objectFit: 'contain' }}
    />
  );
}

export const videoCamera: VideoCamera = {
  isAllowed: async () => {
    // Some browsers don't tell; asking is then the only way to know.
    const status = await navigator.permissions
      ?.query({ name: 'camera' as PermissionName })
      .catch(() => null);
    return status?.state === 'granted';
  },
  ask: async () => {
    try {
      close(await navigator.mediaDevices.getUserMedia({ video: true }));
      return true;
    } catch (cause) {
      // Without a camera there is nothing to refuse: the view says so.
      return cause instanceof DOMException && cause.name === 'NotFoundError';
    }
  },
  View,
};
