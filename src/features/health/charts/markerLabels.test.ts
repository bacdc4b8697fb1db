import { LETTER_WIDTH, placeLabels } from './markerLabels';

test('names are cut or left out before they touch, and none reaches over the edge', () => {
  const names = ['Arber', 'Sommer-Biathlon', 'Deutsche Meisterschaft', 'Ruhpolding', 'Cup', 'Cup'];
  const markers = [2, 60, 100, 104, 112, 198].map((x, index) => ({ x, label: names[index]! }));
  const placed = placeLabels(markers, 200);
  expect(placed.map(({ text }) => text)).toEqual(
    expect.arrayContaining(['Arber', expect.stringMatching(/^Deutsche.*…$/)]),
  );
  for (const row of [0, 1]) {
    let free = 0;
    for (const { x, text } of placed.filter((label) => label.row === row)) {
      const half = (text.length * LETTER_WIDTH) / 2;
      expect(x - half).toBeGreaterThanOrEqual(free);
      free = x + half;
    }
    expect(free).toBeLessThanOrEqual(200);
  }
});
