import { type NavigationProp, useNavigation } from '@react-navigation/native';
import IconFocus2 from '@tabler/icons-react-native/IconFocus2';
import IconPlayerPause from '@tabler/icons-react-native/IconPlayerPause';
import IconTrendingDown from '@tabler/icons-react-native/IconTrendingDown';
import { useTranslation } from 'react-i18next';
import { useAnyWithheld } from '@/features/athletes/useWithheld';
import { formatPercent } from '@/shared/formatNumber';
import type { AthletesRoutes } from '@/shared/routes';
import { EmptyState } from '@/ui/components/EmptyState';
import { Figures } from '@/ui/components/Figures';
import { RefreshableScrollView } from '@/ui/components/RefreshableList';
import { StatsCard } from '@/ui/components/StatsCard';
import { AthletesIcon, ChartIcon } from '@/ui/icons/areaIcons';
import { WarningIcon } from '@/ui/icons/statusIcons';
import { useColors } from '@/ui/theme/ThemeProvider';
import { spacing } from '@/ui/theme/tokens';
import { AttentionRow } from '../components/AttentionRow';
import { ComplianceButton } from '../components/ComplianceButton';
import { LeaderRow } from '../components/LeaderRow';
import type { RosterAlert, RosterLeader, TeamAnalyticsOverview } from '../model/teamReports';
import { ReportScreen } from '../ReportScreen';
import { useReport } from '../useReport';
import { AccuracyFigure } from './AccuracyFigure';
import { AnalyticsSkeleton } from './AnalyticsSkeleton';
import { loadRosterAnalytics } from './loadRosterAnalytics';
import { RosterTrendCard } from './RosterTrendCard';
import { alertKind, workText } from './teamAnalytics';

const SHOWN_ALERTS = 5;
const alertIcons: Record<string, typeof IconFocus2 | undefined> = {
  declining_accuracy: IconTrendingDown,
  inactive: IconPlayerPause,
  position_weakness: IconFocus2,
};

/** How the whole roster shoots. */
export function TeamAnalyticsScreen() {
  const { t } = useTranslation();
  const colors = useColors();
  const isAnyWithheld = useAnyWithheld();
  const navigation = useNavigation<NavigationProp<AthletesRoutes>>();
  const openStats = (athleteId: string) => navigation.navigate('AthleteStats', { athleteId });
  const report = useReport({
    ask: loadRosterAnalytics,
    logText: '[TeamAnalyticsScreen] Failed to fetch data:',
  });
  return (
    <ReportScreen
      title={t('teamAnalytics.title')}
      actions={<ComplianceButton Icon={ChartIcon} />}
      report={report}
      icon={<ChartIcon size={64} color={colors.textSecondary} />}
      skeleton={<AnalyticsSkeleton />}
    >
      {({ overview, leaders, alerts, weeks }) =>
        overview?.total_athletes ? (
          <RefreshableScrollView
            refreshing={report.refreshing}
            onRefresh={report.onRefresh}
            contentContainerStyle={{ gap: spacing.md }}
          >
            <Overview overview={overview} />
            {leaders.length > 0 && <Leaders leaders={leaders} onPress={openStats} />}
            {alerts.length > 0 && <Alerts alerts={alerts} onPress={openStats} />}
            {weeks.length > 0 && <RosterTrendCard weeks={weeks} />}
          </RefreshableScrollView>
        ) : (
          <EmptyState
            icon={<AthletesIcon size={64} color={colors.textSecondary} />}
            title={t(isAnyWithheld ? 'teamAnalytics.noAnalyzableAthletes' : 'athletes.noAthletes')}
            description={isAnyWithheld ? undefined : t('tips.addFirstAthlete')}
          />
        )
      }
    </ReportScreen>
  );
}

/** To a tenth; a missing figure is a dash. */
const percent = (accuracy: number | null | undefined) =>
  accuracy == null ? '—' : formatPercent(accuracy, 1);

function Overview({ overview }: { overview: TeamAnalyticsOverview }) {
  const { t } = useTranslation();
  const colors = useColors();
  return (
    <StatsCard title={t('teamAnalytics.overview')}>
      <Figures
        figures={[
          { value: String(overview.total_athletes), label: t('teamAnalytics.totalAthletes') },
          {
            value: String(overview.active_athletes),
            label: t('teamAnalytics.activeAthletes'),
            color: colors.textSuccess,
          },
          {
            value: percent(overview.average_accuracy),
            label: t('teamAnalytics.avgAccuracy'),
            color: colors.textAccent,
          },
          {
            value: String(overview.sessions_this_week),
            of: overview.sessions_this_month,
            label: t('teamAnalytics.sessionsThisWeek'),
          },
        ]}
      />
    </StatsCard>
  );
}

type OnPress = (athleteId: string) => void;

function Leaders({ leaders, onPress }: { leaders: RosterLeader[]; onPress: OnPress }) {
  const { t } = useTranslation();
  return (
    <StatsCard title={t('teamAnalytics.leaderboard')}>
      {leaders.map((leader, index) => (
        <LeaderRow
          key={leader.athlete_id}
          rank={leader.rank ?? index + 1}
          name={leader.name}
          detail={workText(leader.sessions_count, leader.shots_count, t)}
          onPress={() => onPress(leader.athlete_id)}
        >
          <AccuracyFigure text={percent(leader.accuracy)} trend={leader.trend} />
        </LeaderRow>
      ))}
    </StatsCard>
  );
}

function Alerts({ alerts, onPress }: { alerts: RosterAlert[]; onPress: OnPress }) {
  const { t } = useTranslation();
  return (
    <StatsCard title={t('teamAnalytics.needsAttention')}>
      {alerts.slice(0, SHOWN_ALERTS).map((alert) => (
        <AttentionRow
          key={`${alert.athlete_id} ${alert.alert_type}`}
          name={alert.name}
          message={alert.message}
          kind={alertKind(alert.alert_type, t)}
          Icon={alertIcons[alert.alert_type] ?? WarningIcon}
          isCritical={alert.severity === 'critical'}
          onPress={() => onPress(alert.athlete_id)}
        />
      ))}
    </StatsCard>
  );
}
