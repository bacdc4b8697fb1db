const realTimers = [
  'hrtime',
  'nextTick',
  'performance',
  'queueMicrotask',
  'setImmediate',
  'clearImmediate',
  'setInterval',
  'clearInterval',
  'setTimeout',
  'clearTimeout',
] as const;

/** By so many milliseconds, until `jest.useRealTimers()`. The timers stay real: a network is waited for. */
export const moveClock = (by: number) =>
  jest.useFakeTimers({ now: Date.now() + by, doNotFake: [...realTimers] });
