import { useMemo } from 'react';
import { rowsBy } from '@/data/rows';
import { useStore } from '@/data/store/useStore';
import { useRecordsOf } from '@/data/useRecordsOf';
import { useAthleteTsbSeries } from '@/features/trainingload/useAthleteTsb';
import { useSeenState } from '@/ui/hooks/useSeenState';
import { useToday } from '@/ui/hooks/useToday';
import { countsCycle } from '../model/healthSharing';
import { READINESS_DAYS, readinessOn } from '../model/readiness';
import type { ReadinessDay } from '../model/readinessHistory';
import type { RecoveryInput } from '../model/recoveryInput';
import type { RecoveryScore } from '../model/recoveryScore';
import { useSharedReadiness } from './useSharedReadiness';
import { useVisibleHealth } from './useVisibleHealth';

export interface ShownReadiness {
  /** Null while unknown, or where the user may not see it. */
  score: RecoveryScore | null;
  /** For `explainReadiness`; null where only the server knows the values. */
  input: RecoveryInput | null;
  /** For the overview: the input, without what isn't shared with the user. */
  values: RecoveryInput | null;
  /** Oldest first, 30 days. */
  history: ReadinessDay[];
  isShared: boolean;
  /** Why the server's answer is missing. */
  problem: string | null;
}

const NOTHING = { score: null, input: null, values: null, history: [] };

/** How ready the athlete is today: every screen shows this one. */
export function useReadiness(athleteId: string): ShownReadiness {
  const { nights, metrics, hasFullAccess, hasConsent, flags } = useVisibleHealth(athleteId);
  const isComputed = useRecordsOf(athleteId, 'recent') && hasFullAccess && hasConsent;
  const ownId = isComputed ? athleteId : null;
  const today = useToday();
  const entries = useSeenState((state) => rowsBy(state.diaryEntries, 'athlete_id', ownId));
  const cycles = useSeenState((state) => rowsBy(state.femaleCycles, 'athlete_id', ownId));
  const hasCycles = useStore((state) => {
    const athlete = rowsBy(state.athletes, 'id', ownId)[0];
    return (
      athlete?.gender === 'female' &&
      state.hasCycleConsent() &&
      countsCycle(athlete.health_sharing_settings, state.cycleSettings[athleteId])
    );
  });
  const tsbByDay = useAthleteTsbSeries(ownId, READINESS_DAYS);

  const computed = useMemo(() => {
    if (!isComputed) return NOTHING;
    const records = { metrics, sleeps: nights, cycles: hasCycles ? cycles : undefined, entries };
    const readiness = readinessOn(today, records, tsbByDay);
    return { ...readiness, values: readiness.input };
  }, [isComputed, today, metrics, nights, entries, hasCycles, cycles, tsbByDay]);

  const { readiness: told, problem } = useSharedReadiness(
    athleteId,
    flags.share_recovery && !hasFullAccess,
  );
  if (isComputed || !told) return { ...computed, isShared: flags.share_recovery, problem };
  // Yesterday's says nothing about today.
  const { score, values } = told.date === today ? told : NOTHING;
  return { score, input: null, values, history: told.history, isShared: true, problem };
}
