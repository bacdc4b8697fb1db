import { useTranslation } from 'react-i18next';
import { formatWeekRange } from '@/shared/dateFormat';
import { addDays, toDateString } from '@/shared/days';
import { formatPercent } from '@/shared/formatNumber';
import { rounded } from '@/shared/rounded';
import { ChartBars } from '@/ui/charts/ChartBars';
import { ChartFrame } from '@/ui/charts/ChartFrame';
import { StatsCard } from '@/ui/components/StatsCard';
import { useColors } from '@/ui/theme/ThemeProvider';
import type { RosterTrendWeek } from '../model/teamReports';

const SHOWN_WEEKS = 12;
const HEIGHT = 100;

/** The server counts them back from today, whatever day it is. */
function daysOfWeek(weeksAgo: number): string {
  const last = addDays(new Date(), -7 * weeksAgo);
  return formatWeekRange(toDateString(addDays(last, -6)), toDateString(last));
}

/** The roster's accuracy week by week. */
export function RosterTrendCard({ weeks }: { weeks: readonly RosterTrendWeek[] }) {
  const { t } = useTranslation();
  const colors = useColors();
  const latest = weeks.slice(-SHOWN_WEEKS);
  const shown = latest.map(({ accuracy }) => accuracy ?? 0);
  const sessions = weeks.reduce((sum, { sessions_count }) => sum + sessions_count, 0);
  return (
    <StatsCard
      title={t('teamAnalytics.trends')}
      subtitle={`${t('stats.weeklyTrend')} (${t('teamAnalytics.sessionCount', { count: sessions })})`}
    >
      <ChartFrame
        label={t('stats.weeklyTrend')}
        height={HEIGHT}
        count={shown.length}
        hasColumns
        bottom={0}
        top={Math.max(100, ...weeks.map(({ accuracy }) => accuracy ?? 0))}
        pointTexts={shown.map((accuracy) => (accuracy > 0 ? String(rounded(accuracy)) : '-'))}
        valuesAt={(index) => {
          const { accuracy, sessions_count: count } = latest[index]!;
          return {
            title: daysOfWeek(latest.length - 1 - index),
            rows: [
              { label: t('stats.accuracy'), text: count > 0 ? formatPercent(accuracy) : '–' },
              { text: t('teamAnalytics.sessionCount', { count }) },
            ],
          };
        }}
      >
        {(plot) => (
          <ChartBars
            plot={plot}
            series={[
              {
                values: shown,
                color: (accuracy) =>
                  colors[accuracy >= 80 ? 'success' : accuracy >= 60 ? 'warning' : 'error'],
              },
            ]}
          />
        )}
      </ChartFrame>
    </StatsCard>
  );
}
