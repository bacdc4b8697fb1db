export const shotDetection = {
  title: 'Wykrywanie trafień (beta)',
  selfTest: '1 · Sprawdź OpenCV',
  selfTestPassed_one: 'OpenCV działa ✓ — na obrazie 5×5 znaleziono {{count}} kontur',
  selfTestPassed_few: 'OpenCV działa ✓ — na obrazie 5×5 znaleziono {{count}} kontury',
  selfTestPassed_many: 'OpenCV działa ✓ — na obrazie 5×5 znaleziono {{count}} konturów',
  selfTestPassed_other: 'OpenCV działa ✓ — na obrazie 5×5 znaleziono {{count}} konturu',
  selfTestFailed: 'Wywołanie OpenCV nie powiodło się: {{message}}',
  paperPhoto: '2 · Zdjęcie tarczy papierowej',
  boardPhoto: '2 · Zdjęcie tarczy biathlonowej',
  errorTitle: 'Błąd OpenCV',
  errorHint:
    'To urządzenie lub ta wersja aplikacji może nie mieć przetwarzania obrazu. Nowsza wersja może je mieć.',
  showMask: 'Pokaż maskę',
  showPhoto: 'Pokaż zdjęcie',
  figures: 'Kontury: {{contours}} · {{ms}} ms · {{width}}×{{height}}',
  ringFound: 'Pierścień tarczy: znaleziony · Przestrzeliny: {{holes}}',
  ringMissing: 'Pierścień tarczy: NIE znaleziony · Przestrzeliny: {{holes}}',
  hits: 'Wykryte trafienia: {{hits}} / 5',
  about:
    'Wczesny eksperyment z klasycznym przetwarzaniem obrazu. Parametry są jeszcze dopracowywane na prawdziwych zdjęciach.',
};
