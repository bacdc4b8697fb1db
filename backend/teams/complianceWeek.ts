import { athleteName } from '@/features/athletes/model/athleteName';
import { averageCompliance } from '@/features/plans/model/weekCompliance';
import type { TeamComplianceWeek } from '@/features/teams/model/teamReports';
import type { Language } from '@/i18n/languages';
import { addDays, parseDate, toDateString } from '@/shared/days';
import { getDaysOfWeek, snapToWeekStart } from '@/shared/weeks';
import { formatDayAndMonth } from '../documents/documentDays';
import type { ReportedAthlete } from './reportedAthlete';

/** How everybody with a plan, today or then, kept to it in the week that begins on this Monday. */
export function complianceWeek(
  squad: readonly ReportedAthlete[],
  monday: string,
  today: string,
  language: Language,
): TeamComplianceWeek {
  const days = getDaysOfWeek(monday, 'monday');
  const weeks = squad.flatMap(({ athlete, plan }) => {
    const week = plan?.complianceOn(days);
    return week ? { athlete, ...week } : [];
  });
  const [first, last] = [days[0]!, days[6]!];
  const weekAfter = (weeks: number) => toDateString(addDays(parseDate(monday), 7 * weeks));
  return {
    rows: weeks.map(({ athlete, percentage, dailyStatus }) => ({
      id: athlete.id,
      name: athleteName(athlete),
      percentage,
      daily: dailyStatus.map(({ date, status, completedCount, totalCount }) => ({
        date,
        status,
        completed_count: completedCount,
        total_count: totalCount,
      })),
    })),
    week_start: monday,
    week_label: `${formatDayAndMonth(first, language)} - ${formatDayAndMonth(last, language)}`,
    is_current_week: monday === snapToWeekStart(today, 'monday'),
    prev_week: weekAfter(-1),
    next_week: weekAfter(1),
    team_average: averageCompliance(weeks),
  };
}
