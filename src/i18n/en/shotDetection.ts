export const shotDetection = {
  title: 'Shot Detection (beta)',
  selfTest: '1 · Run OpenCV self-test',
  selfTestPassed_one: 'OpenCV loaded ✓ — probe found {{count}} contour on a 5×5 image',
  selfTestPassed_other: 'OpenCV loaded ✓ — probe found {{count}} contours on a 5×5 image',
  selfTestFailed: 'OpenCV call failed: {{message}}',
  paperPhoto: '2 · Paper target photo',
  boardPhoto: '2 · Biathlon board photo',
  errorTitle: 'OpenCV error',
  errorHint:
    'This device or this version of the app may lack image processing. A newer version may have it.',
  showMask: 'Show threshold mask',
  showPhoto: 'Show photo',
  figures: 'Contours: {{contours}} · {{ms}} ms · {{width}}×{{height}}',
  ringFound: 'Target ring: found · Holes: {{holes}}',
  ringMissing: 'Target ring: NOT found · Holes: {{holes}}',
  hits: 'Biathlon hits detected: {{hits}} / 5',
  about:
    'An early experiment with classical image processing. Its parameters are still being tuned on real photos.',
};
