/** Lets taps and drawing that wait have the thread first. `setImmediate` would not: it is a microtask here. */
export const yieldToEventLoop = (): Promise<void> => new Promise((resolve) => setTimeout(resolve));
