export const photos = {
  selectFailed: 'Impossible de sélectionner la photo',
  takeFailed: 'Impossible de prendre la photo',
  pickFailed: 'Impossible de charger l’image',
  permissionDenied: 'Accès refusé',
  cameraPermissionRequired: 'Autorisez l’accès à l’appareil photo pour prendre des photos',
  cameraNeededForCodes: 'Autorisez l’accès à l’appareil photo pour scanner des codes',
  libraryPermissionRequired: 'Autorisez l’accès à la galerie pour choisir des photos',
};
