import { complianceProblem } from '@/features/plans/model/weekCompliance';
import type { TeamAlert } from '@/features/teams/model/teamReports';
import type { Language } from '@/i18n/languages';
import { translatorFor } from '../plans/translatorFor';
import { type Finding, listAlerts, loadFindings, shootingFindings } from './alerts';
import type { ReportedAthlete } from './reportedAthlete';

/** `days` is the period that the shooting is of. */
export async function teamAlerts(
  squad: readonly ReportedAthlete[],
  days: number,
  today: string,
  language: Language,
): Promise<TeamAlert[]> {
  const t = await translatorFor(language);
  const planFindings = ({ plan }: ReportedAthlete): Finding[] => {
    const kept = plan?.complianceLately();
    const problem = kept && complianceProblem(kept);
    if (!problem) return [];
    const message =
      problem === 'missed_days'
        ? t('teamCompliance.missedMultipleDays', { count: kept.missedDays })
        : t('teamCompliance.lowCompliance');
    return [{ type: 'low_compliance', message, extent: kept.missedDays }];
  };
  return listAlerts(squad, (each) => [
    ...(each.load ? loadFindings(each.load.dailyTss, today, language) : []),
    ...planFindings(each),
    ...shootingFindings(each.shooting, days, today, language, each.absences),
  ]);
}
