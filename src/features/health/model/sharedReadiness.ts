import type { ReadinessDay } from './readinessHistory';
import type { RecoveryInput } from './recoveryInput';
import type { RecoveryScore } from './recoveryScore';

/** An athlete's readiness for those who may see it, and not what it was worked out from. */
export interface SharedReadiness {
  /** The day that it is about. */
  date: string;
  /** Factors that aren't shared are without data. */
  score: RecoveryScore;
  /** What the score was built from, as far as that is shared. */
  values: RecoveryInput;
  /** Oldest first, 30 days. */
  history: ReadinessDay[];
}

export type ReadinessByAthlete = Readonly<Record<string, SharedReadiness>>;
