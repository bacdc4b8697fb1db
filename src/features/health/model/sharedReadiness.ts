import type { Athlete } from '@/features/athletes/model/athlete';
import type { CycleSettings } from './femaleCycle';
import { normalizeHealthSharingSettings } from './healthSharing';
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

/** An answer of the server as the device keeps it. */
interface KeptReadiness extends SharedReadiness {
  /** By `sharingOf`, when the server was asked. Once it is another one, the answer may tell too much. */
  sharing: string;
}

export type ReadinessByAthlete = Readonly<Record<string, KeptReadiness>>;

/** All that decides about what a readiness tells the user; whoever it is about may also have deleted their account. */
export const sharingOf = (
  athlete: Athlete | undefined,
  cycleSettings: CycleSettings | undefined,
): string =>
  JSON.stringify([
    normalizeHealthSharingSettings(athlete?.health_sharing_settings),
    cycleSettings?.share_phases_with_coach === true,
    athlete?.has_account === true,
    athlete?.has_full_access,
    // Who may only look at a team sees none.
    athlete?.shared_permission,
    athlete?.is_limited === true,
  ]);
