import { accuracyTone, complianceTone } from './displayTone';

test.each([
  [80, 'positive'],
  [79.9, 'warning'],
  [65, 'warning'],
  [64.9, 'critical'],
  [0, 'critical'],
  [null, 'muted'],
])('hits of %s %% are %s', (accuracy, tone) => {
  expect(accuracyTone(accuracy)).toBe(tone);
});

test.each([
  [80, 'positive'],
  [79, 'warning'],
  [50, 'warning'],
  [49, 'critical'],
  [undefined, 'muted'],
])('%s %% of a plan are %s', (percentage, tone) => {
  expect(complianceTone(percentage)).toBe(tone);
});
