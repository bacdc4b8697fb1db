import {
  type NavigationProp,
  type RouteProp,
  useNavigation,
  useRoute,
} from '@react-navigation/native';
import IconCalendarWeek from '@tabler/icons-react-native/IconCalendarWeek';
import { useState } from 'react';
import { useTranslation } from 'react-i18next';
import { apiClient } from '@/server/apiClient';
import type { AthletesRoutes } from '@/shared/routes';
import { EmptyState } from '@/ui/components/EmptyState';
import { FilterChips } from '@/ui/components/FilterChips';
import { RefreshableScrollView } from '@/ui/components/RefreshableList';
import { useSteadyHandler } from '@/ui/hooks/useSteadyHandler';
import { AthletesIcon, ChartIcon } from '@/ui/icons/areaIcons';
import { useColors } from '@/ui/theme/ThemeProvider';
import { spacing } from '@/ui/theme/tokens';
import { ComplianceButton } from '../components/ComplianceButton';
import type { TeamAnalyticsDetail, TeamAnalyticsPeriod } from '../model/teamReports';
import { ReportScreen } from '../ReportScreen';
import { useReport } from '../useReport';
import { AnalyticsSkeleton } from './AnalyticsSkeleton';
import { ReadinessCards } from './ReadinessCards';
import { SquadCard } from './SquadCard';
import { TeamAlertsCard } from './TeamAlertsCard';
import { TeamComplianceCard } from './TeamComplianceCard';
import { TeamFigureCards } from './TeamFigureCards';
import { TeamLeadersCard } from './TeamLeadersCard';
import { TeamTitle } from './TeamTitle';
import { TeamTrendCard } from './TeamTrendCard';
import { PERIOD_LABEL_KEYS, TEAM_ANALYTICS_PERIODS, teamAnalyticsPath } from './teamAnalytics';

/** One team, as far as its athletes share what they do. */
export function TeamAnalyticsDetailScreen() {
  const { t } = useTranslation();
  const colors = useColors();
  const navigation = useNavigation<NavigationProp<AthletesRoutes>>();
  const { teamId } = useRoute<RouteProp<AthletesRoutes, 'TeamAnalyticsDetail'>>().params;
  const [period, setPeriod] = useState<TeamAnalyticsPeriod>('30d');
  /** Of the plans; null is the current one. */
  const [week, setWeek] = useState<string | null>(null);
  const path = teamAnalyticsPath(teamId, { period, week });
  const report = useReport({
    key: path,
    ask: async () => (await apiClient.get<{ data: TeamAnalyticsDetail }>(path)).data,
    logText: '[TeamAnalyticsDetailScreen] Failed to fetch team analytics:',
  });
  const openStats = useSteadyHandler((athleteId: string) =>
    navigation.navigate('AthleteStats', { athleteId }),
  );
  return (
    <ReportScreen
      title={t('teamAnalytics.title')}
      actions={<ComplianceButton Icon={IconCalendarWeek} />}
      report={report}
      icon={<ChartIcon size={64} color={colors.textSecondary} />}
      skeleton={<AnalyticsSkeleton />}
    >
      {(data) =>
        data.overview.athletes > 0 ? (
          <RefreshableScrollView
            refreshing={report.refreshing}
            onRefresh={report.onRefresh}
            contentContainerStyle={{ gap: spacing.md }}
          >
            <TeamTitle report={data} />
            <FilterChips
              options={TEAM_ANALYTICS_PERIODS.map((key) => ({
                key,
                label: t(PERIOD_LABEL_KEYS[key]),
              }))}
              selectedKey={period}
              allowDeselect={false}
              onSelect={(key) => key && setPeriod(key)}
            />
            <TeamFigureCards figures={data.overview} />
            <ReadinessCards report={data} onAthletePress={openStats} />
            <TeamAlertsCard alerts={data.alerts} onAthletePress={openStats} />
            <TeamComplianceCard
              compliance={data.compliance}
              onWeekChange={setWeek}
              onAthletePress={openStats}
            />
            <TeamLeadersCard report={data} onAthletePress={openStats} />
            <TeamTrendCard weeks={data.trend} />
            <SquadCard report={data} onAthletePress={openStats} />
          </RefreshableScrollView>
        ) : (
          <EmptyState
            icon={<AthletesIcon size={64} color={colors.textSecondary} />}
            title={t('teamAnalytics.noAnalyzableAthletes')}
            description={t('teamAnalytics.noAnalyzableAthletesHint')}
          />
        )
      }
    </ReportScreen>
  );
}
