export const shotDetection = {
  title: 'Rozpoznání zásahů (beta)',
  selfTest: '1 · Vyzkoušet OpenCV',
  selfTestPassed_one: 'OpenCV funguje ✓ — na obrázku 5×5 nalezen {{count}} obrys',
  selfTestPassed_few: 'OpenCV funguje ✓ — na obrázku 5×5 nalezeny {{count}} obrysy',
  selfTestPassed_other: 'OpenCV funguje ✓ — na obrázku 5×5 nalezeno {{count}} obrysů',
  selfTestFailed: 'Volání OpenCV selhalo: {{message}}',
  paperPhoto: '2 · Fotka papírového terče',
  boardPhoto: '2 · Fotka biatlonového terče',
  errorTitle: 'Chyba OpenCV',
  errorHint:
    'Toto zařízení nebo tato verze aplikace možná neumí zpracovat obraz. Novější verze to umět může.',
  showMask: 'Zobrazit masku',
  showPhoto: 'Zobrazit fotku',
  figures: 'Obrysy: {{contours}} · {{ms}} ms · {{width}}×{{height}}',
  ringFound: 'Kruh terče: nalezen · Průstřely: {{holes}}',
  ringMissing: 'Kruh terče: NENALEZEN · Průstřely: {{holes}}',
  hits: 'Rozpoznané zásahy: {{hits}} / 5',
  about:
    'Raný pokus s klasickým zpracováním obrazu. Jeho nastavení se ještě ladí na skutečných fotkách.',
};
