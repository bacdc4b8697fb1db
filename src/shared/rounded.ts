/**
 * To whole steps, of which a unit has so many: 10 for tenths. Halves go up, also below zero, so that
 * -8.75 becomes -8.7.
 */
export function rounded(value: number, stepsPerUnit = 1): number {
  // The sum turns -0, which some texts would show with its sign, into 0.
  return Math.round(value * stepsPerUnit) / stepsPerUnit + 0;
}
