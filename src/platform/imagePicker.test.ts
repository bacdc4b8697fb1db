/*
 * Checks which refusal taking a photo reports on both sides of Android API 29, with the picker's
 * permission and launch calls mocked.
 */
import * as picker from 'expo-image-picker';
import { Platform } from 'react-native';
import { pickPhoto } from './imagePicker';

jest.mock('expo-image-picker');

const answer = (granted: boolean) => ({ granted }) as picker.PermissionResponse;

// At 28 both permissions count, the camera's first. At 29 the library's is not asked for, so its
// denial changes nothing.
test.each([
  { android: 28, camera: false, library: true, refusal: 'cameraPermissionRequired' },
  { android: 28, camera: true, library: false, refusal: 'libraryPermissionRequired' },
  { android: 29, camera: true, library: false, refusal: null },
])('Android API $android says what is refused: $refusal', async (given) => {
  const { android, camera, library, refusal } = given;
  jest.spyOn(Platform, 'Version', 'get').mockReturnValue(android);
  jest.mocked(picker.requestCameraPermissionsAsync).mockResolvedValue(answer(camera));
  jest.mocked(picker.requestMediaLibraryPermissionsAsync).mockResolvedValue(answer(library));
  // A cancelled shot gives null too, so the last row needs no photo.
  jest.mocked(picker.launchCameraAsync).mockResolvedValue({ canceled: true, assets: null });
  expect(await pickPhoto('camera')).toBe(refusal);
});
