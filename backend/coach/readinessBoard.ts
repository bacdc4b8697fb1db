import { athleteName } from '@/features/athletes/model/athleteName';
import type { CoachBoard, SignalCode } from '@/features/teams/model/readinessBoard';
import type { ReadinessState } from '@/features/teams/model/readinessHeatmap';
import type { Sight } from '../sync/readAsUser';
import { readDiaries } from './diaries';
import { readReadiness, SHOWN_DAYS } from './readiness';
import { limitsOwnAnalytics, readRoster, splitByLimits } from './roster';
import { isCritical, isOnlyQuiet, MISSED_CHECK_IN_DAYS, reasonsOf, signalOf } from './signals';
import { readSquad } from './squad';

/** Of athletes who only went quiet: more of them would hide the others. */
const QUIET_LISTED = 5;

/** The reader's squad today: how everybody is, and who needs attention. */
export async function readinessBoard(sight: Sight, today: string): Promise<CoachBoard> {
  const { reported } = await splitByLimits(sight, await readRoster(sight));
  const diaries = await readDiaries(sight, reported, SHOWN_DAYS, today);
  const heatmap = await readReadiness(sight, reported, today, { diaries });
  const states = heatmap.rows.map(({ cells }) => cells.at(-1)!.state);
  const squad = (await readSquad(sight, reported, diaries, today)).map((member, index) => {
    const standing = { ...member.standing, readiness: states[index]! };
    const { id } = member.athlete;
    return {
      ...member,
      standing,
      signal: { athlete_id: id, name: athleteName(member.athlete), ...signalOf(standing) },
      reasons: reasonsOf(standing),
    };
  });

  const flagged = squad.filter(({ reasons }) => reasons.length > 0);
  const critical = flagged.filter(({ standing }) => isCritical(standing));
  const quiet = flagged.filter(({ reasons }) => isOnlyQuiet(reasons));
  const others = flagged.filter((each) => !critical.includes(each) && !quiet.includes(each));
  const listed = [...critical, ...others, ...quiet.slice(0, QUIET_LISTED)];

  const unlisted = squad.filter((each) => !listed.includes(each));
  const countSignals = (...codes: SignalCode[]) =>
    unlisted.filter(({ signal }) => codes.includes(signal.label_code)).length;
  const countStates = (state: ReadinessState) =>
    squad.filter(({ standing }) => !standing.absence && standing.readiness === state).length;
  const weeks = squad.flatMap(({ plan }) => plan ?? []);
  const planned = weeks.reduce((sum, week) => sum + week.planned, 0);
  const done = weeks.reduce((sum, week) => sum + week.done, 0);
  const checkIns = squad.flatMap(({ standing }) => standing.lastCheckIn ?? []);
  return {
    analytics_restricted: await limitsOwnAnalytics(sight),
    rollup: {
      athletes: squad.length,
      attention: listed.length,
      caution: countSignals('caution', 'fatigued'),
      ready: countSignals('ready', 'fresh'),
      readiness_ready: countStates('ready'),
      readiness_caution: countStates('caution'),
      readiness_rest: countStates('rest'),
      readiness_n: heatmap.shared_count,
      form_n: squad.filter(({ standing }) => standing.form !== null).length,
      overtrained: flagged.filter(({ reasons }) => reasons.includes('overtraining')).length,
      plans_active: weeks.length,
      off_plan: squad.length - weeks.length,
      week_pct: planned === 0 ? null : Math.round((100 * done) / planned),
      check_in_n: checkIns.length,
      checked_in_today: checkIns.filter((days) => days === 0).length,
      missed_check_in: checkIns.filter((days) => days >= MISSED_CHECK_IN_DAYS).length,
      stopped_more: flagged.length - listed.length,
    },
    attention: listed.map(({ signal, standing, reasons }) => ({
      ...signal,
      severity: isCritical(standing) ? 0 : 1,
      reason_codes: reasons,
    })),
    heatmap,
    rows: squad.map(({ signal, standing, accuracy, plan }) => ({
      ...signal,
      accuracy_30d: accuracy,
      days_since_session: standing.lastSession,
      plan,
    })),
  };
}
