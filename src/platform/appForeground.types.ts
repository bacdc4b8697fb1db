/**
 * Reports true whenever the app comes back to the foreground, false whenever it leaves it, in the
 * order in which the listeners came. Gives the function that ends it.
 */
export type OnForegroundChange = (report: (isInForeground: boolean) => void) => () => void;
