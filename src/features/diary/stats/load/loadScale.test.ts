import { loadScale, loadTicks, signedForm } from './loadScale';

test.each([
  { least: 0, most: 0, scale: [-15, 15], labels: ['15', '-15', '0', '8', '-7'] },
  { least: -25, most: 70, scale: [-35, 80], labels: ['80', '-35', '0', '40', '-17'] },
])('a load from $least to $most is drawn on a scale of $scale', (load) => {
  const { bottom, top } = loadScale([{ ctl: load.most, atl: 0, tsb: load.least }]);
  expect([bottom, top]).toEqual(load.scale);
  expect(loadTicks({ bottom, top }).map(({ text }) => text)).toEqual(load.labels);
});

test('the form has a sign, and its halves go away from 0', () => {
  expect([12.5, 0.3, 0, -0.3, -12.5].map(signedForm)).toEqual(['+13', '+0', '0', '-0', '-13']);
});
