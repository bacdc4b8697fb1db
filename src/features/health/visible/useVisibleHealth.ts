import { useMemo } from 'react';
import { rowsBy } from '@/data/rows';
import { useStore } from '@/data/store/useStore';
import { useAthletePermissions } from '@/features/athletes/athletePermissions';
import { useSeenState } from '@/ui/hooks/useSeenState';
import type { DailySleep } from '../model/dailySleep';
import type { FitnessMetric } from '../model/fitnessMetric';
import {
  buildAllHealthSharing,
  type HealthKind,
  type HealthSharingFlags,
  normalizeHealthSharingSettings,
  sharesKind,
} from '../model/healthSharing';
import { atItsDay } from '../model/metricDay';
import { newestFirst } from './newestFirst';
import { useIsOnlooker } from './useIsOnlooker';

export interface VisibleHealth {
  /** Newest first; of what isn't shared with the user, only what they recorded themselves. */
  nights: DailySleep[];
  metrics: FitnessMetric[];
  /** The athlete, or the owner while nobody else is connected as the athlete. */
  hasFullAccess: boolean;
  /** Only kinds that the user `sees` can be added or changed. */
  canEdit: boolean;
  /** The user's own, without which they see nothing. */
  hasConsent: boolean;
  /** All true with full access, none without the consent. */
  flags: HealthSharingFlags;
  /** Whether nights, or values of this type, are shown to the user. */
  sees: (kind: HealthKind) => boolean;
}

/** What the user may see of an athlete's nights and values: every screen reads them here. */
export function useVisibleHealth(athleteId: string): VisibleHealth {
  const nights = useSeenState((state) => rowsBy(state.dailySleeps, 'athlete_id', athleteId));
  const metrics = useSeenState((state) => rowsBy(state.fitnessMetrics, 'athlete_id', athleteId));
  const sharing = useStore(
    (state) => rowsBy(state.athletes, 'id', athleteId)[0]?.health_sharing_settings,
  );
  const isOnlooker = useIsOnlooker(athleteId);
  const userId = useStore((state) => state.user?.id);
  const hasConsent = useStore((state) => state.hasHealthConsent());
  const { hasFullAccess, canEdit } = useAthletePermissions(athleteId);

  const sight = useMemo(() => {
    const shared = hasFullAccess
      ? buildAllHealthSharing(true)
      : normalizeHealthSharingSettings(sharing);
    const flags = hasConsent && !isOnlooker ? shared : buildAllHealthSharing(false);
    const sees = (kind: HealthKind) => hasConsent && (hasFullAccess || sharesKind(flags, kind));
    return { flags, sees };
  }, [hasFullAccess, hasConsent, isOnlooker, sharing]);

  const { sees } = sight;
  const visible = useMemo(() => {
    if (!hasConsent) return { nights: [], metrics: [] };
    const all = {
      nights: newestFirst(nights, ({ date }) => date),
      metrics: newestFirst(metrics, ({ measured_at }) => Date.parse(measured_at), atItsDay),
    };
    if (hasFullAccess) return all;
    const isOwn = ({ user_id }: { user_id: string }) => String(user_id) === String(userId);
    return {
      nights: all.nights.filter((night) => sees('sleep') || isOwn(night)),
      metrics: all.metrics.filter((metric) => sees(metric.metric_type) || isOwn(metric)),
    };
  }, [hasConsent, hasFullAccess, nights, metrics, sees, userId]);

  return { ...visible, ...sight, hasFullAccess, canEdit, hasConsent };
}
