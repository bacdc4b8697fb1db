import type { Athlete } from '@/features/athletes/model/athlete';
import type { DiaryEntry } from '@/features/diary/model/diaryEntry';
import { normalizeHealthSharingSettings } from '@/features/health/model/healthSharing';
import { READINESS_DAYS, type Readiness, readinessOn } from '@/features/health/model/readiness';
import { CORE_FACTORS, type RecoveryScore } from '@/features/health/model/recoveryScore';
import type { SharedReadiness } from '@/features/health/model/sharedReadiness';
import { buildWellnessReading } from '@/features/health/model/wellnessReading';
import { Refusal } from '../http/refusal';
import { notShared } from '../statistics/loadRights';
import { cycleScope, isTrusted } from '../sync/access';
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
  const [athlete] = await readRecords<Athlete>(sight, { type: 'athlete', ids: [id] });
  if (!athlete) throw new Refusal(403, notShared);
  const wanted = { day: today, days: READINESS_DAYS };
  const found = (await readReadinessRecords(sight, [athlete], wanted)).get(id);
  if (!found) throw new Refusal(403, notShared);
  const { day, records, tsbByDay } = found;
  const readiness = readinessOn(day, records, tsbByDay);
  const isOwn = isTrusted(sight.access.level('athlete', id));
  const { score, input, history } = readiness;
  return {
    date: today,
    ...(isOwn
      ? { score, values: input, history }
      : asShared(readiness, hiddenFactors(sight, athlete, readiness, records.entries, day))),
  };
}

type Factor = RecoveryScore['presentFactors'][number];

/** What tells of a factor beside its score. */
const valuesOf = {
  hrv: { currentHRV: null, baselineHRV: null, hrvCV: null, hrvDataDays: 0, isFirstHRV: false },
  restingHr: { currentRestingHR: null, baselineRestingHR: null, isFirstRestingHR: false },
  sleep: { lastSleep: null, averageSleepHours: null, isFirstNight: false },
  wellness: { wellness: { current: 0, baseline: null, baselineDays: 0, day: null } },
  cycle: { cyclePhase: null, cycleDay: null, cycleStatistics: null },
  trainingLoad: { tsb: null },
} satisfies Record<Factor, Partial<Readiness['input']>>;

function hiddenFactors(
  { access }: Sight,
  { id, health_sharing_settings }: Athlete,
  { input }: Readiness,
  entries: readonly DiaryEntry[],
  day: string,
): ReadonlySet<Factor> {
  const flags = normalizeHealthSharingSettings(health_sharing_settings);
  const told = entries.filter(({ visibility }) => visibility !== 'private');
  const isFeelingTold =
    JSON.stringify(buildWellnessReading(told, day)) === JSON.stringify(input.wellness);
  const isShared: Record<Factor, boolean> = {
    hrv: flags.share_hrv,
    restingHr: flags.share_resting_hr,
    sleep: flags.share_sleep,
    wellness: isFeelingTold,
    cycle: access.scopes.has(cycleScope(id, 'phases')),
    trainingLoad: flags.share_training_load,
  };
  return new Set((Object.keys(isShared) as Factor[]).filter((factor) => !isShared[factor]));
}

const noData = { score: 0, weight: 0, trend: 'unknown', status: 'noData' } as const;
const noDays = { daysWithData: 0, progress: 0 };

/** The same score, in which what isn't shared reads as if there were no data. */
function asShared(
  { score, input, history }: Readiness,
  hidden: ReadonlySet<Factor>,
): Omit<SharedReadiness, 'date'> {
  const { factors, hrvCalibration, wellnessCalibration } = score;
  const absentFactors = CORE_FACTORS.filter(
    (factor) => hidden.has(factor) || score.absentFactors.includes(factor),
  );
  const shown: RecoveryScore = {
    ...score,
    factors: {
      hrv: hidden.has('hrv') ? noData : factors.hrv,
      restingHR: hidden.has('restingHr') ? noData : factors.restingHR,
      sleep: hidden.has('sleep') ? noData : factors.sleep,
      wellness: hidden.has('wellness') ? noData : factors.wellness,
      cycle: hidden.has('cycle') ? null : factors.cycle,
      trainingLoad: hidden.has('trainingLoad') ? null : factors.trainingLoad,
    },
    ...{ absentFactors, missingData: absentFactors },
    presentFactors: score.presentFactors.filter((factor) => !hidden.has(factor)),
    coreFactorsPresent: CORE_FACTORS.length - absentFactors.length,
    cyclePhase: hidden.has('cycle') ? null : score.cyclePhase,
    hrvCalibration: { ...hrvCalibration, ...(hidden.has('hrv') && noDays) },
    wellnessCalibration: { ...wellnessCalibration, ...(hidden.has('wellness') && noDays) },
  };
  return {
    score: shown,
    values: Object.assign({}, input, ...[...hidden].map((factor) => valuesOf[factor])),
    history: hidden.has('trainingLoad') ? history.map((day) => ({ ...day, tsb: null })) : history,
  };
}
