export const shotDetection = {
  title: 'Treffer\u00aderkennung (Beta)',
  selfTest: '1 · OpenCV testen',
  selfTestPassed_one: 'OpenCV läuft ✓ – {{count}} Umriss auf einem Bild von 5×5 gefunden',
  selfTestPassed_other: 'OpenCV läuft ✓ – {{count}} Umrisse auf einem Bild von 5×5 gefunden',
  selfTestFailed: 'OpenCV-Aufruf fehlgeschlagen: {{message}}',
  paperPhoto: '2 · Foto einer Papierscheibe',
  boardPhoto: '2 · Foto einer Biathlonscheibe',
  errorTitle: 'OpenCV-Fehler',
  errorHint:
    'Diesem Gerät oder dieser Version der App fehlt vielleicht die Bildverarbeitung. Eine neuere Version kann sie haben.',
  showMask: 'Maske anzeigen',
  showPhoto: 'Foto anzeigen',
  figures: 'Umrisse: {{contours}} · {{ms}} ms · {{width}}×{{height}}',
  ringFound: 'Scheibenring: gefunden · Einschüsse: {{holes}}',
  ringMissing: 'Scheibenring: NICHT gefunden · Einschüsse: {{holes}}',
  hits: 'Erkannte Treffer: {{hits}} / 5',
  about:
    'Ein früher Versuch mit klassischer Bildverarbeitung. Die Einstellungen werden noch an echten Fotos verfeinert.',
};
