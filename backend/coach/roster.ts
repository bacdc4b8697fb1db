import type { Athlete } from '@/features/athletes/model/athlete';
import { sortedRoster } from '@/features/athletes/model/roster';
import { partitionArchivedAthletes } from '@/features/athletes/model/rosterOrder';
import { athletesWhoShare } from '../statistics/loadRights';
import { hasLimit } from '../sync/hasLimit';
import { limitingAthletes } from '../sync/limitingAthletes';
import type { Sight } from '../sync/readAsUser';
import { readRecords } from '../sync/readRecords';

/** Every athlete whom the reader sees, by name, without guests and archived ones. */
export async function readRoster(sight: Sight): Promise<Athlete[]> {
  const athletes = await readRecords<Athlete>(sight, {
    type: 'athlete',
    ids: sight.access.idsInSight('athlete'),
  });
  return sortedRoster(partitionArchivedAthletes(athletes).active);
}

/**
 * Whom the reader's reports reckon with, and who doesn't want it. Of those who keep their diaries from him, reports
 * would say that they do nothing.
 */
export async function splitByLimits(
  sight: Sight,
  athletes: readonly Athlete[],
): Promise<{ reported: Athlete[]; hidden: Athlete[] }> {
  const limiting = await limitingAthletes(
    sight,
    athletes.map(({ id }) => id),
  );
  const isHidden = ({ id }: Athlete) => limiting.has(id) || sight.access.withheld.has(id);
  return {
    reported: athletes.filter((athlete) => !isHidden(athlete)),
    hidden: athletes.filter(isHidden),
  };
}

/** Whether the reader wants nothing worked out: no report tells readiness or form then. */
export const limitsOwnAnalytics = ({ transaction, access }: Sight): Promise<boolean> =>
  hasLimit(transaction, access.userId, 'analytics');

/** Those of whom a report tells load and form, or readiness; nobody while the reader lacks a consent. */
export async function sharersAmong(
  sight: Sight,
  what: 'share_training_load' | 'share_recovery' | 'share_hrv',
  athletes: readonly Athlete[],
): Promise<Set<string>> {
  const isAllowed = sight.access.consents.has('health_data') && !(await limitsOwnAnalytics(sight));
  return isAllowed ? athletesWhoShare(sight, what, athletes) : new Set();
}
