import { type NavigationProp, useNavigation } from '@react-navigation/native';
import IconPlayerPause from '@tabler/icons-react-native/IconPlayerPause';
import IconTrendingDown from '@tabler/icons-react-native/IconTrendingDown';
import { useMemo } from 'react';
import { useTranslation } from 'react-i18next';
import { StyleSheet, Text, View } from 'react-native';
import { athleteName } from '@/features/athletes/model/athleteName';
import { accuracyText } from '@/features/shooting/accuracyText';
import { formatNumber, formatPercent } from '@/shared/formatNumber';
import type { AthletesRoutes } from '@/shared/routes';
import { Card } from '@/ui/components/Card';
import { Figures } from '@/ui/components/Figures';
import { useSeenState } from '@/ui/hooks/useSeenState';
import { useToday } from '@/ui/hooks/useToday';
import { makeStyles } from '@/ui/theme/makeStyles';
import { spacing, typography } from '@/ui/theme/tokens';
import { AttentionRow } from '../components/AttentionRow';
import { LeaderRow } from '../components/LeaderRow';
import { MoreLink } from '../components/MoreLink';
import { type TeamAlert, teamDashboard } from './teamDashboard';

interface Props {
  teamId: string;
  onPressAthlete: (athleteId: string) => void;
}

/** What the team has shot in the last 30 days, as far as this device knows. */
export function TeamFigures({ teamId, onPressAthlete }: Props) {
  const { t } = useTranslation();
  const styles = useStyles();
  const navigation = useNavigation<NavigationProp<AthletesRoutes>>();
  const athletes = useSeenState((state) => state.athletes);
  const athleteTeams = useSeenState((state) => state.athleteTeams);
  const shootingSessions = useSeenState((state) => state.shootingSessions);
  const shots = useSeenState((state) => state.shots);
  const athleteAvailabilities = useSeenState((state) => state.athleteAvailabilities);
  const today = useToday();
  const team = useMemo(
    () =>
      teamDashboard(
        { athletes, athleteTeams, shootingSessions, shots, athleteAvailabilities },
        teamId,
        today,
      ),
    [athletes, athleteTeams, shootingSessions, shots, athleteAvailabilities, teamId, today],
  );
  const figures = [
    { value: formatNumber(team.activeAthletes), label: t('teamAnalytics.activeAthletes') },
    { value: accuracyText(team), label: t('teamAnalytics.avgAccuracy') },
    { value: formatNumber(team.sessionsThisWeek), label: t('teamAnalytics.sessionsWeek') },
    { value: formatNumber(team.sessionsThisMonth), label: t('teamAnalytics.sessionsMonth') },
    { value: formatNumber(team.shots), label: t('teamAnalytics.shots30d') },
  ];
  return (
    <Card isWide>
      <View style={styles.header}>
        <Text role="heading" aria-level={2} style={styles.title}>
          {t('teamAnalytics.title')}
        </Text>
        <MoreLink
          text={t('teamAnalytics.viewFull')}
          onPress={() => navigation.navigate('TeamAnalyticsDetail', { teamId })}
        />
      </View>
      <View testID="team-figures">
        <Figures figures={figures} />
      </View>
      {team.leaders.length > 0 && (
        <View style={styles.rows}>
          <Text role="heading" aria-level={3} style={styles.subtitle}>
            {t('teamAnalytics.leaderboard')}
          </Text>
          {team.leaders.map(({ athlete, accuracy, sessions }, index) => (
            <LeaderRow
              key={athlete.id}
              hasMedals
              rank={index + 1}
              name={athleteName(athlete)}
              detail={t('teamAnalytics.sessionCount', { count: sessions })}
              onPress={() => onPressAthlete(athlete.id)}
            >
              <Text style={styles.accuracy}>{formatPercent(accuracy)}</Text>
            </LeaderRow>
          ))}
        </View>
      )}
      {team.alerts.length > 0 && (
        <View style={styles.rows}>
          <Text role="heading" aria-level={3} style={styles.subtitle}>
            {t('teamAnalytics.needsAttention')}
          </Text>
          {team.alerts.map((alert) => (
            <AlertRow key={alert.athlete.id} alert={alert} onPress={onPressAthlete} />
          ))}
        </View>
      )}
    </Card>
  );
}

function AlertRow(props: { alert: TeamAlert; onPress: (athleteId: string) => void }) {
  const { alert, onPress } = props;
  const { t } = useTranslation();
  const reason = () => {
    if (alert.type === 'low_accuracy') {
      return t('coachBoard.accuracyShort', { value: alert.accuracy });
    }
    return alert.days === null
      ? t('coachBoard.signalNoData')
      : t('teamAnalytics.daysSinceShooting', { count: alert.days });
  };
  return (
    <AttentionRow
      name={athleteName(alert.athlete)}
      message={reason()}
      Icon={alert.type === 'inactive' ? IconPlayerPause : IconTrendingDown}
      onPress={() => onPress(alert.athlete.id)}
    />
  );
}

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    header: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center' },
    title: { flexGrow: 1, ...typography.h3, color: colors.text },
    subtitle: {
      ...typography.caption,
      fontWeight: typography.weights.semibold,
      color: colors.textSecondary,
    },
    rows: { gap: spacing.xs },
    accuracy: {
      ...typography.body,
      fontWeight: typography.weights.semibold,
      fontVariant: ['tabular-nums'],
      color: colors.text,
    },
  }),
);
