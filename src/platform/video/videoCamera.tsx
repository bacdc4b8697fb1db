import { useEffect, useEffectEvent, useMemo, useState } from 'react';
import { StyleSheet } from 'react-native';
import {
  Camera,
  type CameraVideoOutput,
  getCameraDevice,
  useCameraDevice,
  useVideoOutput,
  VisionCamera,
} from 'react-native-vision-camera';
import { files } from '@/platform/files';
import { useWindowSize } from '@/platform/windowSize';
import { keptVideos } from './keptVideos';
import type { CameraViewProps, ReadyCamera, VideoCamera } from './videoCamera.types';

/** The recorder takes a path, no address. */
const filePathOf = (videoId: string) =>
  decodeURI((files.documentsUri + keptVideos.pathOf(videoId)).replace('file://', ''));

const cameraOf = (output: CameraVideoOutput): ReadyCamera => ({
  record: async (_note, onFinished, onFailure) => {
    const videoId = keptVideos.newId('.mp4');
    const recorder = await output.createRecorder({ filePath: filePathOf(videoId) });
    const film = { videoId, isCutShort: false };
    await recorder.startRecording(
      () => onFinished(Promise.resolve(film)),
      // The library calls it a failure, though the film is whole up to there.
      (failure) =>
        failure.message.includes('ERROR_INSUFFICIENT_STORAGE')
          ? onFinished(Promise.resolve({ ...film, isCutShort: true }))
          : onFailure(failure),
    );
    return { stop: () => recorder.stopRecording() };
  },
});

/** Not there while another screen is in front: the code scanner takes the camera away from an idle one for good. */
const View = (props: CameraViewProps) => (props.isActive ? <OpenCamera {...props} /> : null);

function OpenCamera(props: CameraViewProps) {
  const { width, height, fps, onFailure } = props;
  const device = useCameraDevice('back');
  // Named as a phone is held. Another object is another output, for which the camera starts anew.
  const targetResolution = useMemo(() => ({ width: height, height: width }), [width, height]);
  const output = useVideoOutput({ targetResolution });
  const [isStarted, setIsStarted] = useState(false);
  const [isConfigured, setIsConfigured] = useState(false);
  const window = useWindowSize();
  const isLandscape = window.width > window.height;

  const tellRates = useEffectEvent(() => props.onRates(device?.supportedFPSRanges ?? null));
  // The library gives none either as long as the system looks for its cameras.
  const [isMissing, setIsMissing] = useState(false);
  useEffect(() => {
    VisionCamera.createDeviceFactory().then(
      (cameras) => setIsMissing(!getCameraDevice(cameras, 'back')),
      () => setIsMissing(true),
    );
  }, []);
  useEffect(() => {
    if (device || isMissing) tellRates();
  }, [device, isMissing]);

  const tellPicture = useEffectEvent(props.onPicture);
  useEffect(
    () => tellPicture(isLandscape ? { width, height } : { width: height, height: width }),
    [isLandscape, width, height],
  );

  const isReady = isStarted && isConfigured;
  const tellReady = useEffectEvent(props.onReady);
  useEffect(() => {
    if (!isReady) return;
    tellReady(cameraOf(output));
    return () => tellReady(null);
  }, [isReady, output]);

  if (!device) return null;
  return (
    <Camera
      style={StyleSheet.absoluteFill}
      resizeMode="contain"
      device={device}
      isActive
      outputs={[output]}
      constraints={[{ fps }]}
      onStarted={() => setIsStarted(true)}
      onStopped={() => setIsStarted(false)}
      onConfigured={() => setIsConfigured(true)}
      onError={onFailure}
    />
  );
}

export const videoCamera: VideoCamera = {
  isAllowed: async () => VisionCamera.cameraPermissionStatus === 'authorized',
  ask: () => VisionCamera.requestCameraPermission(),
  View,
};
