import {
  boardTargetNumbers,
  scorableShots,
  sessionTotals,
} from '@/features/shooting/model/dryFireBoard';
import type { RangeVolume, RecordedShootingStats } from '@/server/endpoints/diaryStatisticsCalls';
import { lastNDayKeys, parseDate } from '@/shared/days';
import { rounded } from '@/shared/rounded';
import type { SessionWithShots } from '../documents/readEventDay';
import { Refusal } from '../http/refusal';
import { rootScope } from '../sync/access';
import type { Sight } from '../sync/readAsUser';
import { readRecords } from '../sync/readRecords';
import { notShared } from './loadRights';

const WINDOWS = { short: 7, long: 28 };

function readSessions(sight: Sight, athleteId: string, from: string, to: string) {
  if (!sight.access.level('athlete', athleteId)) throw new Refusal(403, notShared);
  const athleteIds = [athleteId];
  return readRecords<SessionWithShots>(sight, { type: 'shooting_session', athleteIds, from, to });
}

/** Both days included. */
export async function recordedShooting(
  sight: Sight,
  athleteId: string,
  from: string,
  to: string,
): Promise<RecordedShootingStats> {
  const sessions = await readSessions(sight, athleteId, from, to);
  const totals = sessions.map((session) => sessionTotals(session, session.shots ?? []));
  const shots = totals.reduce((sum, each) => sum + each.shots, 0);
  const hits = totals.reduce((sum, each) => sum + each.hits, 0);
  return {
    total_sessions: sessions.length,
    total_shots: shots,
    hit_percentage: shots > 0 ? rounded((hits / shots) * 100, 10) : 0,
  };
}

/** A target with shots or a used board is a bout. */
function boutsOf({ shots = [], dry_fire_results }: SessionWithShots): number {
  const plotted = scorableShots(shots, dry_fire_results).map((shot) => shot.target_number);
  return new Set([...boardTargetNumbers(dry_fire_results), ...plotted]).size;
}

/** How much was shot in the weeks before each day. */
export async function rangeVolume(
  sight: Sight,
  athleteId: string,
  days: number,
  today: string,
): Promise<RangeVolume> {
  const read = lastNDayKeys(days + WINDOWS.long - 1, parseDate(today));
  const sessions = await readSessions(sight, athleteId, read[0]!, today);
  const fired = new Map<string, { rounds: number; bouts: number }>();
  for (const session of sessions) {
    const day = session.session_date.slice(0, 10);
    const { rounds, bouts } = fired.get(day) ?? { rounds: 0, bouts: 0 };
    fired.set(day, {
      rounds: rounds + sessionTotals(session, session.shots ?? []).shots,
      bouts: bouts + boutsOf(session),
    });
  }
  const sumOf = (what: 'rounds' | 'bouts', window: number, last: number) =>
    read
      .slice(last + 1 - window, last + 1)
      .reduce((sum, day) => sum + (fired.get(day)?.[what] ?? 0), 0);
  const data = read.slice(WINDOWS.long - 1).map((date, index) => {
    const last = index + WINDOWS.long - 1;
    return {
      date,
      rounds_7: sumOf('rounds', WINDOWS.short, last),
      rounds_28: sumOf('rounds', WINDOWS.long, last),
      bouts_7: sumOf('bouts', WINDOWS.short, last),
      bouts_28: sumOf('bouts', WINDOWS.long, last),
    };
  });
  const rangeDays = data.filter(({ date }) => (fired.get(date)?.rounds ?? 0) > 0).length;
  return {
    windows: WINDOWS,
    has_data: rangeDays > 0,
    days,
    current: data.at(-1)!,
    total: { range_days: rangeDays },
    data,
    last_session_date: await lastSessionDay(sight, athleteId, today),
  };
}

/** However long ago; whoever sees the athlete sees all of them. */
async function lastSessionDay({ transaction }: Sight, athleteId: string, today: string) {
  const { day } = await transaction
    .selectFrom('records')
    .select(({ fn }) => fn.max('day').as('day'))
    .where('type', '=', 'shooting_session')
    .where('athlete_id', '=', athleteId)
    .where('scope', '=', rootScope('athlete', athleteId))
    .where('deleted_at', 'is', null)
    .where('day', '<=', today)
    .executeTakeFirstOrThrow();
  return day;
}
