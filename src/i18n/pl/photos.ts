export const photos = {
  selectFailed: 'Nie udało się wybrać zdjęcia',
  takeFailed: 'Nie udało się zrobić zdjęcia',
  pickFailed: 'Nie udało się wczytać obrazu',
  permissionDenied: 'Brak uprawnień',
  cameraPermissionRequired: 'Aby robić zdjęcia, trzeba zezwolić na dostęp do aparatu',
  cameraNeededForCodes: 'Aby skanować kody, trzeba zezwolić na dostęp do aparatu',
  libraryPermissionRequired: 'Aby wybierać zdjęcia, trzeba zezwolić na dostęp do galerii',
};
