/** Instants in milliseconds. Each lap restarts it, so it runs for the present lap only. */
export interface ShotTimer {
  startedAt: number | null;
  pausedAt: number | null;
}

export const stoppedTimer: ShotTimer = { startedAt: null, pausedAt: null };

export const isRunning = ({ startedAt, pausedAt }: ShotTimer): boolean =>
  startedAt !== null && pausedAt === null;

/** A pause doesn't count. */
export function startTimer({ startedAt, pausedAt }: ShotTimer, now: number): ShotTimer {
  const alreadyRun = startedAt === null ? 0 : (pausedAt ?? now) - startedAt;
  return { startedAt: now - alreadyRun, pausedAt: null };
}

/** The present lap; null when none was begun. */
export function lapUpTo({ startedAt, pausedAt }: ShotTimer, now: number): number | null {
  // The clock of the phone may have been set back.
  return startedAt === null ? null : Math.max(0, (pausedAt ?? now) - startedAt);
}
