import { rowsBy } from '@/data/rows';
import { toTimeString } from '@/shared/days';
import { hitsForTarget } from '../../model/dryFireBoard';
import { inOrderShot } from '../../model/sessionOrder';
import type { ShootingSession } from '../../model/shootingSession';
import type { Shot } from '../../model/shot';
import { effectiveStance } from '../../model/targetGeometry';
import { lapsOfShots, stanceForTargetShots, totalFromSplits } from '../../model/timerLaps';
import { parseWeatherBlob } from '../../model/weather';
import type { RecorderTarget } from './recorderTarget';

/** The targets of the sessions, in the order in which they were shot. */
export function buildRecorderTargets(
  sessions: readonly ShootingSession[],
  shots: readonly Shot[],
  now: Date = new Date(),
): RecorderTarget[] {
  return [...sessions]
    .sort(inOrderShot)
    .flatMap((session) =>
      targetsOfSession(session, rowsBy(shots, 'shooting_session_id', session.id), now),
    );
}

function targetsOfSession(
  session: ShootingSession,
  shots: readonly Shot[],
  now: Date,
): RecorderTarget[] {
  const byNumber = new Map<number, Shot[]>();
  for (const shot of shots) {
    const group = byNumber.get(shot.target_number);
    if (group) group.push(shot);
    else byNumber.set(shot.target_number, [shot]);
  }
  for (const { target_number } of session.dry_fire_results ?? []) {
    if (!byNumber.has(target_number)) byNumber.set(target_number, []);
  }
  return [...byNumber]
    .map(([targetNumber, group]) => targetOf(session, targetNumber, group, now))
    .sort((one, other) => one.targetNumber - other.targetNumber);
}

/** Of a session without shots: what holds for the whole of it is there. */
export const emptyTargetOf = (session: ShootingSession): RecorderTarget =>
  targetOf(session, 1, [], new Date());

function targetOf(
  session: ShootingSession,
  targetNumber: number,
  shots: Shot[],
  now: Date,
): RecorderTarget {
  const ordered = shots.sort((one, other) => one.shot_number - other.shot_number);
  const [first] = ordered;
  const splits = lapsOfShots(ordered);
  return {
    shots: ordered,
    type: session.type,
    stance: first ? stanceForTargetShots(ordered, session.stance) : effectiveStance(session.stance),
    sessionId: session.id,
    targetNumber,
    date: session.session_date,
    time: session.session_time?.slice(0, 5) || toTimeString(now),
    elapsedMs: totalFromSplits(splits) || undefined,
    splits: splits.length > 0 ? splits : undefined,
    correctionVertical: session.correction_vertical ?? first?.wind_vertical ?? 0,
    correctionHorizontal: session.correction_horizontal ?? first?.wind_horizontal ?? 0,
    wind: session.wind ?? first?.wind ?? 0,
    weather: parseWeatherBlob(session.weather_conditions, session.temperature) ?? undefined,
    dryFireHits: hitsForTarget(session.dry_fire_results, targetNumber),
  };
}
