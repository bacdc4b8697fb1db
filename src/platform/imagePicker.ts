import {
  launchCameraAsync,
  launchImageLibraryAsync,
  requestCameraPermissionsAsync,
  requestMediaLibraryPermissionsAsync,
} from 'expo-image-picker';
import { Platform } from 'react-native';
import type { FileReference } from './http.types';

/** As `photos` among the texts says it. */
type Refusal = 'cameraPermissionRequired' | 'libraryPermissionRequired';

async function refusalOfCamera(): Promise<Refusal | null> {
  if (!(await requestCameraPermissionsAsync()).granted) return 'cameraPermissionRequired';
  // Up to Android 9 whoever takes photos also writes into the library.
  if (!(Number(Platform.Version) < 29)) return null;
  return (await requestMediaLibraryPermissionsAsync(true)).granted
    ? null
    : 'libraryPermissionRequired';
}

/**
 * One photo as the device has it; null when the user cancels, and what they don't allow. Browsers open the camera
 * on phones and tablets, elsewhere they offer files.
 */
export async function pickPhoto(
  source: 'camera' | 'library',
): Promise<FileReference | Refusal | null> {
  const isCamera = source === 'camera';
  const refusal = isCamera && (await refusalOfCamera());
  if (refusal) return refusal;
  const launch = isCamera ? launchCameraAsync : launchImageLibraryAsync;
  const photo = (await launch({ mediaTypes: ['images'] })).assets?.[0];
  if (!photo) return null;
  const { uri, fileName, mimeType } = photo;
  return { uri, name: fileName ?? 'photo.jpg', type: mimeType ?? 'image/jpeg' };
}

/** For whoever reads print: larger letters are read slower, and worse. */
export const legible = { maxSide: 3000, quality: 0.9 };

interface PhotoCopy {
  /** In pixels, of both sides. */
  maxSide: number;
  quality: number;
  /** In degrees, clockwise. */
  turn?: number;
}

/** A JPEG copy. It no longer tells where the photo was taken. */
export async function shrinkPhoto(
  photo: FileReference,
  { maxSide, quality, turn = 0 }: PhotoCopy,
): Promise<FileReference> {
  const { ImageManipulator, SaveFormat } = await import('expo-image-manipulator');
  const context = ImageManipulator.manipulate(photo.uri, { maxWidth: maxSide, maxHeight: maxSide });
  try {
    if (turn) context.rotate(turn);
    const image = await context.renderAsync();
    const { uri } = await image.saveAsync({ format: SaveFormat.JPEG, compress: quality });
    image.release();
    return { uri, name: photo.name.replace(/(\.\w+)?$/, '.jpg'), type: 'image/jpeg' };
  } finally {
    context.release();
  }
}
