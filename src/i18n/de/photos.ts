export const photos = {
  selectFailed: 'Das Foto konnte nicht ausgewählt werden',
  takeFailed: 'Das Foto konnte nicht aufgenommen werden',
  pickFailed: 'Das Bild konnte nicht geladen werden',
  permissionDenied: 'Keine Berechtigung',
  cameraPermissionRequired: 'Zum Fotografieren braucht die App Zugriff auf die Kamera',
  cameraNeededForCodes: 'Zum Scannen braucht die App Zugriff auf eine Kamera',
  libraryPermissionRequired: 'Zum Auswählen von Fotos braucht die App Zugriff auf die Galerie',
};
