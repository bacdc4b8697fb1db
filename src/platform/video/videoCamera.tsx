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
import { logger } from '@/shared/logger';
import { keptVideos } from './keptVideos';
import type { CameraViewProps, ReadyCamera, VideoCamera } from './videoCamera.types';
import { videoEngine } from './videoEngine';

const addressOf = (videoId: string) => files.documentsUri + keptVideos.pathOf(videoId);
/** The recorder takes a path, no address. */
const filePathOf = (videoId: string) => decodeURI(addressOf(videoId).replace('file://', ''));

const cameraOf = (output: CameraVideoOutput): ReadyCamera => ({
  record: async (_note, onFinished, onFailure) => {
    const videoId = keptVideos.newId('.mp4');
    const recorder = await output.createRecorder({ filePath: filePathOf(videoId) });
    const finish = (isCutShort: boolean) => onFinished(Promise.resolve({ videoId, isCutShort }));
    /** A full phone is a failure to the recorder, which ends the file all the same. */
    const keepRest = async (cause: Error) => {
      try {
        await videoEngine.probe(addressOf(videoId));
      } catch {
        return onFailure(cause);
      }
      logger.warn('[VideoAnalyzer] A recording was cut short:', cause);
      finish(cause.message.includes('ERROR_INSUFFICIENT_STORAGE'));
    };
    await recorder.startRecording(
      () => finish(false),
      (cause) => void keepRest(cause),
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
