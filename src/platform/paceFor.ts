/** How fast a clip plays that is so many seconds behind the one beside it; a negative number is ahead. */
export const paceFor = (secondsBehind: number) =>
  Math.abs(secondsBehind) < 0.03 ? 1 : Math.min(1.5, Math.max(0.5, 1 + secondsBehind));
