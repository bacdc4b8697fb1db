import { ImageManipulator, SaveFormat } from 'expo-image-manipulator';
import {
  launchCameraAsync,
  launchImageLibraryAsync,
  requestCameraPermissionsAsync,
} from 'expo-image-picker';
import type { FileReference } from './http.types';

/**
 * One photo as the device has it; null when the user cancels, "refused" without leave to use the
 * camera. Browsers open the camera on phones and tablets, elsewhere they offer files.
 */
export async function pickPhoto(
  source: 'camera' | 'library',
): Promise<FileReference | 'refused' | null> {
  const isCamera = source === 'camera';
  if (isCamera && !(await requestCameraPermissionsAsync()).granted) return 'refused';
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
