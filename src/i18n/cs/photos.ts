export const photos = {
  selectFailed: 'Fotku se nepodařilo vybrat',
  takeFailed: 'Fotku se nepodařilo pořídit',
  pickFailed: 'Obrázek se nepodařilo načíst',
  permissionDenied: 'Chybí oprávnění',
  cameraPermissionRequired: 'K focení je potřeba povolit přístup k fotoaparátu',
  cameraNeededForCodes: 'Ke skenování kódů je potřeba povolit přístup k fotoaparátu',
  libraryPermissionRequired: 'K výběru fotek je potřeba povolit přístup ke galerii',
};
