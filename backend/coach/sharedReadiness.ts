import type { Athlete } from '@/features/athletes/model/athlete';
import { normalizeHealthSharingSettings } from '@/features/health/model/healthSharing';
import { READINESS_DAYS, type Readiness, readinessOn } from '@/features/health/model/readiness';
import { CORE_FACTORS, type RecoveryScore } from '@/features/health/model/recoveryScore';
import type { SharedReadiness } from '@/features/health/model/sharedReadiness';
import { Refusal } from '../http/refusal';
import { notShared } from '../statistics/loadRights';
import { isTrusted } from '../sync/access';
import type { Sight } from '../sync/readAsUser';
import { readRecords } from '../sync/readRecords';
import { readReadinessRecords } from './readinessRecords';

/** Null while the reader restricts the synchronisation of health data. */
export async function readSharedReadiness(
  sight: Sight,
  id: string,
  today: string,
): Promise<SharedReadiness | null> {
  if (sight.access.isHealthPaused) return null;
  const athletes = await readRecords<Athlete>(sight, { type: 'athlete', ids: [id] });
  const known = await readReadinessRecords(sight, athletes, READINESS_DAYS, today);
  const found = known.get(id);
  if (!found) throw new Refusal(403, notShared);
  return {
    date: today,
    ...asShared(sight, athletes[0]!, readinessOn(today, found.records, found.tsbByDay)),
  };
}

/** Factors by what the athlete has to share before anybody reads them. */
const measured = [
  {
    key: 'hrv',
    field: 'hrv',
    flag: 'share_hrv',
    values: { currentHRV: null, baselineHRV: null, hrvCV: null, hrvDataDays: 0 },
  },
  {
    key: 'restingHr',
    field: 'restingHR',
    flag: 'share_resting_hr',
    values: { currentRestingHR: null, baselineRestingHR: null },
  },
  {
    key: 'sleep',
    field: 'sleep',
    flag: 'share_sleep',
    values: { lastSleep: null, averageSleepHours: null },
  },
] as const;

const noData = { score: 0, weight: 0, trend: 'unknown', status: 'noData' } as const;

/** The same score, in which what isn't shared reads as if there were no data. */
function asShared(
  { access }: Sight,
  athlete: Athlete,
  { score, input, history }: Readiness,
): Omit<SharedReadiness, 'date'> {
  if (isTrusted(access.level('athlete', athlete.id))) return { score, values: input, history };
  const flags = normalizeHealthSharingSettings(athlete.health_sharing_settings);
  const hidden = measured.filter(({ flag }) => !flags[flag]);
  const isHidden = (factor: string) => hidden.some(({ key }) => key === factor);
  const absentFactors = CORE_FACTORS.filter(
    (factor) => isHidden(factor) || score.absentFactors.includes(factor),
  );
  const shown: RecoveryScore = {
    ...score,
    factors: {
      ...score.factors,
      ...Object.fromEntries(hidden.map(({ field }) => [field, noData])),
    },
    ...{ absentFactors, missingData: absentFactors },
    presentFactors: score.presentFactors.filter((factor) => !isHidden(factor)),
    coreFactorsPresent: CORE_FACTORS.length - absentFactors.length,
    ...(isHidden('hrv') && {
      hrvCalibration: { ...score.hrvCalibration, daysWithData: 0, progress: 0 },
    }),
  };
  const values = Object.assign({}, input, ...hidden.map((each) => each.values));
  return { score: shown, values, history };
}
