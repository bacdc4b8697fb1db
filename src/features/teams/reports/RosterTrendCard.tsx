import { useTranslation } from 'react-i18next';
import { rounded } from '@/app/shared/rounded';
import { ChartBars } from '@/ui/charts/ChartBars';
import { ChartFrame } from '@/ui/charts/ChartFrame';
import { StatsCard } from '@/ui/components/StatsCard';
import { useColors } from '@/ui/theme/ThemeProvider';
import type { RosterTrendWeek } from './teamReports';

const SHOWN_WEEKS = 12;
const HEIGHT = 100;

/** The roster's accuracy week by week. */
export function RosterTrendCard({ weeks }: { weeks: readonly RosterTrendWeek[] }) {
  const { t } = useTranslation();
  const colors = useColors();
  const shown = weeks.slice(-SHOWN_WEEKS).map(({ accuracy }) => accuracy ?? 0);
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
