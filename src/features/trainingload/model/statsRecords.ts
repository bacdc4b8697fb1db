/*
 * Finds the records of a whole diary: the greatest activities by one measure, the pace records and
 * the grade-adjusted pace of each kind of activity. Activities first get the date of their diary
 * entry, and all records are drawn from that dated list. The moment given as now decides what is
 * new, both here and in the pace records.
 */
import type { ActivityType, DiaryActivity, KmSegment } from '@/features/diary/model/diaryActivity';
import type { DiaryEntry } from '@/features/diary/model/diaryEntry';
import { readNumber } from '@/features/diary/model/sumNumbers';
import { rounded } from '@/shared/rounded';
import { gradeAdjustedPace } from './gradeAdjustedPace';
import { type PaceRecordGroup, paceRecords } from './paceRecords';

const WEEK_MS = 7 * 86_400_000;
/** Minutes; a short sprint is no hard session. */
const HARD_SESSION_MINUTES = 30;

export type RecordActivity = DiaryActivity & {
  date: string;
  /** Set within the last 7 times 24 hours. */
  isNew: boolean;
};

/** All kilometres of one kind of activity, in seconds a kilometre. */
export interface GradeAdjustedSummary {
  activityType: ActivityType;
  secondsPerKm: number;
  realSecondsPerKm: number;
  distanceKm: number;
  climbM: number;
}

/** Of all the diary, whatever the period. */
export interface StatsRecords {
  longestRun: RecordActivity | null;
  longestSession: RecordActivity | null;
  hardestSession: RecordActivity | null;
  longestCycling: RecordActivity | null;
  biggestClimb: RecordActivity | null;
  pace: PaceRecordGroup[];
  /** Only where the climb made a difference. */
  gradeAdjusted: GradeAdjustedSummary[];
}

/**
 * The fields that greatest can compare; in each of them more is better.
 */
type Measure = 'distance_km' | 'duration_minutes' | 'intensity' | 'elevation_gain_m';

export function computeStatsRecords(
  activities: readonly DiaryActivity[],
  entriesById: ReadonlyMap<string, Pick<DiaryEntry, 'entry_date'>>,
  now = new Date(),
): StatsRecords {
  // An activity whose entry is unknown or has no date drops out here, and so out of every record.
  const dated = activities.flatMap((activity) => {
    const date = entriesById.get(activity.diary_entry_id)?.entry_date;
    return date ? { activity, date } : [];
  });

  /** Of equal ones the first. */
  function greatest(
    measure: Measure,
    isCandidate: (activity: DiaryActivity) => boolean = () => true,
  ): RecordActivity | null {
    // Starting from 0 means that a measure of 0 sets no record. Only a greater value replaces the
    // best: of 10, 12 and 12 the second wins, so the order of the activities matters.
    let [best, most] = [null as (typeof dated)[number] | null, 0];
    for (const each of dated) {
      const value = readNumber(each.activity[measure]);
      if (value > most && isCandidate(each.activity)) [best, most] = [each, value];
    }
    // The record is a copy, and stays null when nothing qualified.
    return best && { ...best.activity, date: best.date, isNew: isRecent(best.date, now) };
  }

  return {
    longestRun: greatest('distance_km', ({ activity_type }) => activity_type === 'running'),
    longestSession: greatest('duration_minutes'),
    hardestSession: greatest(
      'intensity',
      ({ duration_minutes }) => readNumber(duration_minutes) >= HARD_SESSION_MINUTES,
    ),
    longestCycling: greatest('distance_km', ({ activity_type }) => activity_type === 'cycling'),
    biggestClimb: greatest('elevation_gain_m'),
    pace: paceRecords(
      dated.map(({ activity, date }) => ({
        activityType: activity.activity_type,
        healthSourceId: activity.health_source_id ?? null,
        segments: activity.km_segments ?? null,
        date,
        entryId: activity.diary_entry_id,
      })),
      now,
    ),
    gradeAdjusted: gradeAdjustedSummaries(dated.map(({ activity }) => activity)),
  };
}

function gradeAdjustedSummaries(activities: readonly DiaryActivity[]): GradeAdjustedSummary[] {
  // Kilometres are pooled by kind before the pace is worked out, so a long run weighs more than a
  // short one.
  const segments = new Map<ActivityType, KmSegment[]>();
  for (const { activity_type: type, km_segments } of activities) {
    if (!km_segments?.length) continue;
    const ofType = segments.get(type);
    // Adds to the list made below, which is a copy; otherwise the first activity's own segments
    // would grow.
    if (ofType) ofType.push(...km_segments);
    else segments.set(type, [...km_segments]);
  }
  return [...segments].flatMap(([activityType, ofType]) => {
    const summary = gradeAdjustedPace(ofType, activityType);
    if (!summary) return [];
    const [distanceKm, climbM] = [rounded(summary.distanceKm, 10), rounded(summary.climbM)];
    // The rounded values come after the spread and replace the exact ones.
    return { ...summary, activityType, distanceKm, climbM };
  });
}

/** Counted from the day's midnight in UTC. */
function isRecent(date: string, now: Date): boolean {
  // With now at noon UTC on 10 March the limit is noon on 3 March: the 3rd is no longer recent,
  // the 4th is. A date that can't be parsed gives NaN and so false.
  return Date.parse(date) >= now.getTime() - WEEK_MS;
}
