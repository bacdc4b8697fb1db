export const photos = {
  selectFailed: 'Failed to select photo',
  takeFailed: 'Failed to take photo',
  pickFailed: 'Failed to pick image',
  permissionDenied: 'Permission denied',
  cameraPermissionRequired: 'Camera permission is required to take photos',
  cameraNeededForCodes: 'Scanning codes needs access to a camera',
  libraryPermissionRequired: 'Library permission is required to select photos',
};
