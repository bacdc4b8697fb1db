import { type BarcodeType, Camera, CameraView } from 'expo-camera';
import { useEffect, useEffectEvent, useLayoutEffect, useRef, useState } from 'react';
import { StyleSheet } from 'react-native';
import { prepareCodeReader } from './prepareCodeReader';

interface Props {
  /** Told again and again for as long as the code is in view. */
  onCode: (text: string) => void;
  /** The camera was refused, or there is none. */
  onNoCamera: () => void;
  /** The camera is there, but its pictures can't be read. */
  onFailure: (cause: unknown) => void;
}

/** Without a list nothing is read. */
const barcodeTypes: BarcodeType[] = [
  'qr',
  'aztec',
  'datamatrix',
  'pdf417',
  'ean13',
  'ean8',
  'upc_a',
  'upc_e',
  'code39',
  'code93',
  'code128',
  'codabar',
  'itf14',
];

/** The picture of the back camera, filling its place, and what its codes say. */
export function CodeReader({ onCode, onNoCamera, onFailure }: Props) {
  const [isReady, setIsReady] = useState(false);
  const tellNoCamera = useEffectEvent(onNoCamera);
  const tellFailure = useEffectEvent(onFailure);
  // In a browser the camera goes on calling the function that it was given first.
  const tellCode = useRef(onCode);
  useLayoutEffect(() => {
    tellCode.current = onCode;
  });

  useEffect(() => {
    let isGone = false;
    const start = async () => {
      const { granted } = await Camera.requestCameraPermissionsAsync();
      if (isGone) return;
      if (!granted) return tellNoCamera();
      await prepareCodeReader();
      if (!isGone) setIsReady(true);
    };
    start().catch((cause) => !isGone && tellFailure(cause));
    return () => {
      isGone = true;
    };
  }, []);

  if (!isReady) return null;
  return (
    <CameraView
      facing="back"
      style={StyleSheet.absoluteFill}
      barcodeScannerSettings={{ barcodeTypes }}
      onBarcodeScanned={({ type, data }) => tellCode.current(withoutPadding(type, data))}
      onMountError={onNoCamera}
    />
  );
}

/** An American code of 12 digits is read as a European one of 13, which begins with 0. */
const withoutPadding = (type: string, text: string) =>
  type === 'ean13' && /^0\d{12}$/.test(text) ? text.slice(1) : text;
