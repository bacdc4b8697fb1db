import type { Athlete } from '@/features/athletes/model/athlete';
import { athleteName } from '@/features/athletes/model/athleteName';
import { sumNumbers } from '@/features/diary/model/sumNumbers';
import { type AthleteAvailability, daysIdle } from '@/features/health/model/availability';
import type { TeamAlertType } from '@/features/teams/model/teamReports';
import type { DailyTss } from '@/features/trainingload/model/trainingLoad';
import type { Language } from '@/i18n/languages';
import { dayAfter, daysBetween } from '@/shared/days';
import { mean, standardDeviation } from '@/shared/mean';
import { rounded } from '@/shared/rounded';
import { alertTexts } from './alertTexts';
import { type AthleteShooting, accuracyChange, WEEK_DAYS, weeksOf } from './shootings';

/** In the order in which they are listed: what harms comes first, and what many do at once last. */
const alertTypes = [
  'acwr_high',
  'load_ramp',
  'monotony_high',
  'low_compliance',
  'declining_accuracy',
  'position_weakness',
  'inactive',
] as const satisfies TeamAlertType[];

const INACTIVE_DAYS = 14;
/** Percentage points. */
const DECLINE = 10;
const STANCE_GAP = 20;

export interface Finding<Type extends TeamAlertType = TeamAlertType> {
  type: Type;
  message: string;
  /** Against others of its type: some lists show the first five alone. */
  extent?: number;
}

/** Of one type whom it concerns most, and of equals the first athlete. */
export function listAlerts<Type extends TeamAlertType, Item extends { athlete: Athlete }>(
  squad: readonly Item[],
  findingsOf: (item: Item) => readonly Finding<Type>[],
) {
  return squad
    .flatMap((item) => findingsOf(item).map((finding) => ({ ...finding, athlete: item.athlete })))
    .sort(
      (one, other) =>
        alertTypes.indexOf(one.type) - alertTypes.indexOf(other.type) ||
        (other.extent ?? 0) - (one.extent ?? 0),
    )
    .map(({ athlete, type, message }) => ({
      id: athlete.id,
      name: athleteName(athlete),
      type,
      severity: type === 'acwr_high' ? ('critical' as const) : ('warning' as const),
      message,
    }));
}

/** `days` is the period that the shooting is of. */
export function shootingFindings(
  { before, now, prone, standing, lastDay }: AthleteShooting,
  days: number,
  today: string,
  language: Language,
  absences: readonly AthleteAvailability[] = [],
) {
  const findings: Finding<'declining_accuracy' | 'inactive' | 'position_weakness'>[] = [];
  const decline = -accuracyChange(before, now);
  if (decline >= DECLINE) {
    const message = alertTexts.declined[language](before.accuracy!, now.accuracy!);
    findings.push({ type: 'declining_accuracy', message, extent: decline });
  }
  const gap = Math.abs(accuracyChange(prone, standing));
  if (gap >= STANCE_GAP) {
    const message = alertTexts.stances[language](prone.accuracy!, standing.accuracy!);
    findings.push({ type: 'position_weakness', message, extent: gap });
  }
  const since = lastDay ?? dayAfter(today, -2 * days);
  if (daysIdle(absences, since, today) >= INACTIVE_DAYS) {
    const message = alertTexts.inactive[language](daysBetween(since, today));
    findings.push({ type: 'inactive', message });
  }
  return findings;
}

/** What four weeks of training say; nothing while one of them is empty. */
export function loadFindings(dailyTss: DailyTss, today: string, language: Language) {
  const findings: Finding<'load_ramp' | 'acwr_high' | 'monotony_high'>[] = [];
  const weeks = weeksOf(4 * WEEK_DAYS, today).map((week) =>
    week.map((day) => dailyTss.get(day) ?? 0),
  );
  const loads = weeks.map(sumNumbers);
  if (loads.includes(0)) return findings;

  // Compared as they are shown.
  const rises = loads.slice(1).map((load, index) => rounded((100 * load) / loads[index]! - 100));
  const rise = Math.max(...rises);
  if (rise >= 50) {
    findings.push({ type: 'load_ramp', message: alertTexts.ramp[language](rise), extent: rise });
  }
  const share = rounded((100 * loads.at(-1)!) / mean(loads));
  if (share > 150) {
    findings.push({ type: 'acwr_high', message: alertTexts.spike[language](share), extent: share });
  }
  const lastWeek = weeks.at(-1)!;
  if (mean(lastWeek) > 2 * standardDeviation(lastWeek)) {
    findings.push({ type: 'monotony_high', message: alertTexts.monotony[language]() });
  }
  return findings;
}
