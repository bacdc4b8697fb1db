/** Hears what fails in a press, a timer or anywhere else where nobody waits for it; gives the way to stop. */
export type HearUncaughtErrors = (tell: (error: Error) => void) => () => void;
