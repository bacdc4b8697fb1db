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

/** A JPEG copy with sides of `maxSide` pixels at most. It no longer tells where it was taken. */
export async function shrinkPhoto(
  photo: FileReference,
  { maxSide, quality }: { maxSide: number; quality: number },
): Promise<FileReference> {
  const context = ImageManipulator.manipulate(photo.uri, { maxWidth: maxSide, maxHeight: maxSide });
  try {
    const image = await context.renderAsync();
    const { uri } = await image.saveAsync({ format: SaveFormat.JPEG, compress: quality });
    image.release();
    return { uri, name: photo.name.replace(/(\.\w+)?$/, '.jpg'), type: 'image/jpeg' };
  } finally {
    context.release();
  }
}
