import { windAfterDrag } from './windScale';

test.each([
  { moved: 3, wind: 1 },
  { moved: 2.9, wind: 0 },
  { moved: -3, wind: 0 },
  { moved: -3.1, wind: -1 },
  { moved: 500, wind: 10 },
  { moved: -500, wind: -10 },
])('a drag by $moved of 120 pixels from the middle sets $wind', ({ moved, wind }) => {
  expect(windAfterDrag(60, moved, 120)).toBe(wind);
});
