/*
 * Runs the image service against a mocked picker, a fake upload call and files in memory. The
 * user's part is played by answering the dialog that the service shows, and the connection by a
 * spy on `navigator.onLine`. The expectations cover what the caller gets back, which messages the
 * user sees and what was handed to the server.
 */
import { localPhotoExists, saveEquipmentPhotoLocally } from '@/data/photos/photoStorage';
import { pickPhoto, shrinkPhoto } from '@/platform/imagePicker';
import { answerDialog, useDialogs } from '@/shared/dialogs';
import { files } from '@/testing/memoryFiles';
import { ImageService } from './imageService';

jest.mock('@/platform/imagePicker');

const picked = { uri: 'file:///cache/picked.png', name: 'IMG_1.png', type: 'image/png' };
const small = { uri: 'file:///cache/small.jpg', name: 'IMG_1.jpg', type: 'image/jpeg' };
const photo_url = 'https://host.example/rifle.jpg';

const uploadEquipmentPhoto = jest.fn();
const service = new ImageService({ uploadEquipmentPhoto });
let connection: jest.SpyInstance<boolean>;

beforeEach(() => {
  jest.mocked(pickPhoto).mockResolvedValue(picked);
  jest.mocked(shrinkPhoto).mockResolvedValue(small);
  uploadEquipmentPhoto.mockReset().mockResolvedValue({ data: { photo_url } });
  connection = jest.spyOn(navigator, 'onLine', 'get').mockReturnValue(true);
  // Saving copies from this file, so it has to exist before each test; `gone.jpg` is never placed,
  // which makes its save fail.
  files.placeOutside(small.uri, 'snow');
  // With `true` the empty list replaces the state instead of being merged into it, so dialogs of
  // an earlier test are gone.
  useDialogs.setState([], true);
});

test.each([
  { choice: 'Cancel', source: undefined, photo: null },
  { choice: 'Take Photo', source: 'camera', photo: small },
  { choice: 'Choose from Library', source: 'library', photo: small },
])('$choice gives a photo from: $source', async ({ choice, source, photo }) => {
  // The mock is shared by the cases, and the last expectation reads its first call. For Cancel
  // that must be no call, which reads as undefined.
  jest.mocked(pickPhoto).mockClear();
  const answer = service.pickImage();
  // The dialog is there before anything is awaited, because `pickImage` shows it while its promise
  // is being created.
  const [dialog] = useDialogs.getState();
  answerDialog(dialog!, dialog!.buttons.find(({ text }) => text === choice)!);
  expect(await answer).toEqual(photo);
  expect(jest.mocked(pickPhoto).mock.calls[0]?.[0]).toBe(source);
});

test('the user learns why there is no photo, unless they cancelled', async () => {
  jest.mocked(pickPhoto).mockResolvedValueOnce(null);
  expect(await service.takePhoto()).toBeNull();
  jest.mocked(pickPhoto).mockResolvedValueOnce('cameraPermissionRequired');
  expect(await service.takePhoto()).toBeNull();
  jest.mocked(shrinkPhoto).mockRejectedValue(new Error('ERR_IMAGE_MANIPULATOR_LOAD'));
  expect(await service.pickFromLibrary()).toBeNull();
  // Three attempts, two messages: the null of a cancelled pick shows none. The last one shows the
  // translated text, not the error's own code.
  expect(useDialogs.getState().map(({ message }) => message)).toEqual([
    'Camera permission is required to take photos',
    'Failed to pick image',
  ]);
});

const refusal = { message: 'The photo is too large', status: 413 };

test.each([
  { server: 'names the photo', answer: { data: { photo_url } }, photo_url },
  { server: 'names no photo', answer: { data: null } },
  { server: 'refuses', failure: refusal },
  { server: 'is out of reach', isOffline: true },
])('a new equipment photo is kept whatever happens: the server $server', async (given) => {
  connection.mockReturnValue(!given.isOffline);
  if (given.failure) uploadEquipmentPhoto.mockRejectedValue(given.failure);
  else uploadEquipmentPhoto.mockResolvedValue(given.answer);
  const result = await service.uploadEquipmentPhoto('rifle-1', small.uri, small.name, small.type);
  // Without an address from the server, `!given.photo_url` is true and the photo goes on waiting,
  // yet the result is still a success.
  expect(result).toEqual({
    success: true,
    photo_local_path: expect.any(String),
    pending_upload: !given.photo_url,
    ...(given.photo_url && { photo_url }),
  });
  expect(await localPhotoExists(result.photo_local_path!)).toBe(true);
  // The server is sent the shrunk file under its first address, not the copy kept on the device.
  expect(uploadEquipmentPhoto.mock.calls).toEqual(given.isOffline ? [] : [['rifle-1', small]]);
});

test('a photo that cannot be kept is no success', async () => {
  const result = await service.uploadEquipmentPhoto('rifle-1', 'file:///cache/gone.jpg');
  expect(result).toMatchObject({ success: false, error: expect.stringContaining('gone.jpg') });
  expect(uploadEquipmentPhoto).not.toHaveBeenCalled();
});

// A refusal is a plain object and gives the general text, while the message of a real `Error`
// comes through.
test.each([
  { answer: { data: { photo_url } }, error: undefined },
  { answer: { data: null }, error: 'Upload failed' },
  { failure: refusal, error: 'Upload failed' },
  { failure: new Error('The disk is gone'), error: 'The disk is gone' },
])('a waiting photo is sent again: $error', async ({ answer, failure, error }) => {
  if (failure) uploadEquipmentPhoto.mockRejectedValue(failure);
  else uploadEquipmentPhoto.mockResolvedValue(answer);
  // A retry looks for the kept file first, so one has to be saved here.
  const uri = await saveEquipmentPhotoLocally('rifle-1', small.uri);
  expect(await service.retryUploadEquipmentPhoto('rifle-1', uri)).toEqual(
    error
      ? { success: false, pending_upload: true, error }
      : { success: true, pending_upload: false, photo_url, photo_local_path: uri },
  );
  const photo = { uri, name: 'photo.jpg', type: 'image/jpeg' };
  expect(uploadEquipmentPhoto.mock.calls).toEqual([['rifle-1', photo]]);
});

test('nothing is sent offline, nor any other file that a shared item names', async () => {
  const uri = await saveEquipmentPhotoLocally('rifle-1', small.uri);
  await files.writeText('rows.json', 'secret');
  // The first exists but lies outside the photo folder, the second climbs out of it to the same
  // file, and the third is in the right folder but missing.
  const others = ['rows.json', 'photos/equipment/../../rows.json', 'photos/equipment/gone_1.jpg'];
  for (const path of others) {
    const result = await service.retryUploadEquipmentPhoto('rifle-1', files.documentsUri + path);
    expect(result).toMatchObject({ success: false, pending_upload: true });
  }
  // This photo does exist, so the lost connection alone stops the upload.
  connection.mockReturnValue(false);
  const result = await service.retryUploadEquipmentPhoto('rifle-1', uri);
  expect(result).toMatchObject({ error: 'No internet connection', pending_upload: true });
  expect(uploadEquipmentPhoto).not.toHaveBeenCalled();
});
