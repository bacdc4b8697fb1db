import type { Athlete } from '@/features/athletes/model/athlete';
import type { DiaryEntry } from '@/features/diary/model/diaryEntry';
import { isSession } from '@/features/diary/model/isSession';
import { isCheckIn, isUntouched } from '@/features/diary/model/templateDays';
import { daysIdle } from '@/features/health/model/availability';
import { complianceProblem } from '@/features/plans/model/weekCompliance';
import { sessionTotals } from '@/features/shooting/model/dryFireBoard';
import { Tally } from '@/features/shooting/model/stats/Tally';
import type { CoachBoardRow } from '@/features/teams/model/readinessBoard';
import { daysBetween, lastNDayKeys, parseDate } from '@/shared/days';
import type { SessionWithShots } from '../documents/readEventDay';
import { type FollowedPlan, readFollowedPlans } from '../plans/readFollowedPlans';
import { formsIn } from '../statistics/loadReports';
import { diaryScope, isTrusted } from '../sync/access';
import type { Sight } from '../sync/readAsUser';
import { readRecords } from '../sync/readRecords';
import { byAthlete } from './byAthlete';
import type { Diaries } from './diaries';
import { latestOf, readEarlierSessions } from './earlierSessions';
import { absentOn, readAbsences } from './readAbsences';
import type { Standing } from './signals';

/** Whoever has written nothing for longer isn't expected to. */
const RECENT_DAYS = 30;
const SORE_CHECK_INS = 3;

export interface Member {
  athlete: Athlete;
  /** Readiness has a report of its own. */
  standing: Omit<Standing, 'readiness'>;
  accuracy: number | null;
  plan: CoachBoardRow['plan'];
}

/** What the athletes did lately, and where it has brought them. */
export async function readSquad(
  sight: Sight,
  athletes: readonly Athlete[],
  { loaded, entriesOf }: Diaries,
  today: string,
): Promise<Member[]> {
  const ids = athletes.map(({ id }) => id);
  const now = parseDate(today);
  const recent = lastNDayKeys(RECENT_DAYS, now)[0]!;
  const shooting = await readRecords<SessionWithShots>(sight, {
    type: 'shooting_session',
    athleteIds: ids,
    from: recent,
    to: today,
  });
  const shootingOf = byAthlete(shooting);
  const absences = await readAbsences(sight, ids);
  const plans = await readFollowedPlans(sight, ids, absences, today);
  const absent = absentOn(absences, today);

  const lastSessions = new Map(
    ids.map((id) => [
      id,
      latestOf([
        ...entriesOf(id).flatMap((entry) => (isSession(entry) ? entry.entry_date : [])),
        ...shootingOf(id).map(({ session_date }) => session_date.slice(0, 10)),
      ]),
    ]),
  );
  const withoutAny = ids.filter((id) => !lastSessions.get(id));
  const earlierSessions = await readEarlierSessions(sight, withoutAny, recent);

  const daysSince = (day: string | undefined) => (day ? daysBetween(day, today) : null);
  return athletes.map((athlete) => {
    const { id } = athlete;
    const diary = entriesOf(id);
    const plan = plans.get(id);
    const kept = plan?.complianceLately();
    const known = diary.filter((entry) => !isUntouched(entry));
    const entries = known.filter(({ entry_date }) => entry_date >= recent);
    const written = isExpectedToWrite(sight, id, absent)
      ? entries.filter((entry) => isAthletesOwn(sight, entry))
      : [];
    // Whoever is back since today has missed nothing yet.
    const idleSince = (day: string | undefined) =>
      day ? daysIdle(absences.get(id) ?? [], day, today) : null;
    const lastOf = (list: readonly DiaryEntry[]) =>
      idleSince(latestOf(list.map(({ entry_date }) => entry_date)));
    const lastSession = lastSessions.get(id) ?? earlierSessions.get(id);
    return {
      athlete,
      standing: {
        absence: absent.get(id) ?? null,
        form:
          loaded.has(id) && entries.length > 0
            ? (formsIn(athlete, diary, 1, today).get(today) ?? null)
            : null,
        lastSession: daysSince(lastSession),
        idle: idleSince(lastSession),
        lastWritten: daysSince(latestOf(known.map(({ entry_date }) => entry_date))),
        soreness: lastSoreness(diary, today),
        isBehindOnPlan: Boolean(kept && complianceProblem(kept)),
        lastEntry: lastOf(written.filter((entry) => !isCheckIn(entry))),
        lastCheckIn: lastOf(written.filter(isCheckIn)),
      },
      accuracy: accuracyIn(shootingOf(id)),
      plan: presentWeek(plan),
    };
  });
}

/** Nobody misses entries that only others may read. */
const isExpectedToWrite = ({ access }: Sight, id: string, absent: ReadonlyMap<string, unknown>) =>
  access.scopes.has(diaryScope(id, 'coach')) && !absent.has(id);

/** No coach's private note. */
const isAthletesOwn = ({ access }: Sight, entry: DiaryEntry) =>
  entry.visibility !== 'private' || isTrusted(access.level('athlete', entry.athlete_id));

/** Of the last check-ins; empty when there were fewer within a week. */
function lastSoreness(diary: readonly DiaryEntry[], today: string) {
  const weekStart = lastNDayKeys(7, parseDate(today))[0]!;
  const checkIns = diary
    .filter((entry) => isCheckIn(entry) && entry.entry_date >= weekStart)
    .sort((one, other) => other.entry_date.localeCompare(one.entry_date))
    .slice(0, SORE_CHECK_INS);
  return checkIns.length < SORE_CHECK_INS
    ? []
    : checkIns.map(({ muscle_soreness }) => muscle_soreness ?? null);
}

/** Whole percent; null without shots. */
function accuracyIn(sessions: readonly SessionWithShots[]): number | null {
  const tally = new Tally();
  for (const session of sessions) {
    const { hits, shots } = sessionTotals(session, session.shots ?? []);
    tally.add(hits, shots);
  }
  return tally.accuracy;
}

function presentWeek(plan: FollowedPlan | undefined): CoachBoardRow['plan'] {
  const progress = plan?.progressThisWeek();
  if (!progress) return null;
  const { weekNumber, completed, total } = progress;
  return { week: weekNumber, done: completed, planned: total };
}
