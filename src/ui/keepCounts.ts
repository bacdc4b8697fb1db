/** "3 sessions · 10 shots": each number stays on the line of what it counts. */
export const keepCounts = (text: string) => text.replace(/(\d) /g, '$1\u00a0');
