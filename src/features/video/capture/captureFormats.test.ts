import { FRAME_RATE_CHOICES } from '../model/slotIdentity';
import { bestSupportedFps, supportedFpsChoices } from './captureFormats';

test.each([
  {
    camera: 'with two modes',
    ranges: [
      { min: 1, max: 30 },
      { min: 60, max: 60 },
    ],
    offered: [30, 60],
  },
  { camera: 'that is slower than all', ranges: [{ min: 24, max: 25 }], offered: [30] },
  { camera: 'that says nothing', ranges: [], offered: [30] },
])('a camera $camera offers $offered', ({ ranges, offered }) => {
  expect(supportedFpsChoices(ranges, FRAME_RATE_CHOICES)).toEqual(offered);
});

test.each([
  { offered: [30, 60], wanted: 240, best: 60 },
  { offered: [60, 120], wanted: 30, best: 60 },
  { offered: [], wanted: 90, best: 90 },
])('of $offered, $best is the best for $wanted', ({ offered, wanted, best }) => {
  expect(bestSupportedFps(offered, wanted)).toBe(best);
});
