import { getContrastTextColor, isLightColor } from './tokens';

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
