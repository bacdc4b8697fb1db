import { INTENSITY_COLORS } from '@/features/plans/model/intensityLevel';
import {
  contrast,
  darkColors,
  getContrastTextColor,
  isLightColor,
  lightColors,
  readableOn,
} from './tokens';

test.each([
  ['#E6F54A', '#1A1A1A'],
  ['#2196F3', '#FFFFFF'],
  ['#808080', '#1A1A1A'],
  ['#7F7F7F', '#FFFFFF'],
  ['#FFFFFF80', '#1A1A1A'],
  ['none', '#FFFFFF'],
])('text on %s is %s', (background, text) => {
  expect(getContrastTextColor(background)).toBe(text);
  expect(isLightColor(background)).toBe(text === '#1A1A1A');
});

test.each([
  ['dark', darkColors],
  ['light', lightColors],
])('coloured words can be read on every ground of the %s palette', (_, palette) => {
  const { error, success, warning, info, background, surface, surfaceLight } = palette;
  const colors = [error, success, warning, info, ...Object.values(INTENSITY_COLORS)];
  for (const ground of [background, surface, surfaceLight]) {
    for (const color of colors) {
      expect(contrast(readableOn(surfaceLight, color), ground)).toBeGreaterThanOrEqual(4.5);
    }
  }
  expect(readableOn(surfaceLight, palette.text)).toBe(palette.text);
});
