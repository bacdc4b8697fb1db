import { useMemo } from 'react';
import { useTranslation } from 'react-i18next';
import { Pressable, StyleSheet, Text, View } from 'react-native';
import { athleteName } from '@/features/athletes/model/athleteName';
import { accuracyOf } from '@/features/shooting/model/dryFireBoard';
import { Card } from '@/ui/components/Card';
import { Figures } from '@/ui/components/Figures';
import { useSeenState } from '@/ui/hooks/useSeenState';
import { useToday } from '@/ui/hooks/useToday';
import { makeStyles } from '@/ui/theme/makeStyles';
import { borderRadius, darkColors, spacing, typography } from '@/ui/theme/tokens';
import { type TeamAlert, type TeamDashboard, teamDashboard } from './teamDashboard';

interface Props {
  teamId: string;
  onPressAthlete: (athleteId: string) => void;
}

/** What the team has shot in the last 30 days, as far as this device knows. */
export function TeamFigures({ teamId, onPressAthlete }: Props) {
  const { t } = useTranslation();
  const styles = useStyles();
  const athletes = useSeenState((state) => state.athletes);
  const athleteTeams = useSeenState((state) => state.athleteTeams);
  const shootingSessions = useSeenState((state) => state.shootingSessions);
  const shots = useSeenState((state) => state.shots);
  const today = useToday();
  const team = useMemo(
    () => teamDashboard({ athletes, athleteTeams, shootingSessions, shots }, teamId, today),
    [athletes, athleteTeams, shootingSessions, shots, teamId, today],
  );
  const figures = [
    { value: String(team.activeAthletes), label: t('teamAnalytics.activeAthletes') },
    { value: `${accuracyOf(team)}%`, label: t('teamAnalytics.avgAccuracy') },
    { value: String(team.sessionsThisWeek), label: t('teamAnalytics.sessionsWeek') },
    { value: String(team.sessionsThisMonth), label: t('teamAnalytics.sessionsMonth') },
    { value: String(team.shots), label: t('teamAnalytics.shots30d') },
  ];
  return (
    <Card isWide>
      <Text role="heading" aria-level={2} style={styles.title}>
        {t('teamAnalytics.title')}
      </Text>
      <View testID="team-figures">
        <Figures figures={figures} />
      </View>
      {team.leaders.length > 0 && (
        <View style={styles.rows}>
          <Text role="heading" aria-level={3} style={styles.subtitle}>
            {t('teamAnalytics.leaderboard')}
          </Text>
          {team.leaders.map((leader, index) => (
            <LeaderRow
              key={leader.athlete.id}
              leader={leader}
              rank={index + 1}
              onPress={onPressAthlete}
            />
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

interface LeaderProps {
  leader: TeamDashboard['leaders'][number];
  rank: number;
  onPress: (athleteId: string) => void;
}

function LeaderRow({ leader, rank, onPress }: LeaderProps) {
  const { t } = useTranslation();
  const styles = useStyles();
  const { athlete, accuracy, sessions } = leader;
  return (
    <Pressable role="button" onPress={() => onPress(athlete.id)} style={styles.row}>
      <View style={styles.rank}>
        <Text allowFontScaling={false} style={[styles.rankText, { color: medals[rank - 1] }]}>
          {rank}
        </Text>
      </View>
      <Text numberOfLines={1} style={styles.name}>
        {athleteName(athlete)}
      </Text>
      <View style={styles.result}>
        <Text style={styles.accuracy}>{`${accuracy}%`}</Text>
        <Text style={styles.detail}>{t('teamAnalytics.sessionCount', { count: sessions })}</Text>
      </View>
    </Pressable>
  );
}

function AlertRow(props: { alert: TeamAlert; onPress: (athleteId: string) => void }) {
  const { alert, onPress } = props;
  const { t } = useTranslation();
  const styles = useStyles();
  const reason = () => {
    if (alert.type === 'low_accuracy') {
      return t('coachBoard.accuracyShort', { value: alert.accuracy });
    }
    return alert.days === null
      ? t('coachBoard.signalNoData')
      : t('coachBoard.recencyDays', { count: alert.days });
  };
  return (
    <Pressable
      role="button"
      onPress={() => onPress(alert.athlete.id)}
      style={[styles.row, styles.alert]}
    >
      <Text aria-hidden style={styles.sign}>
        {alert.type === 'inactive' ? '⏸' : '↘'}
      </Text>
      <View style={styles.texts}>
        <Text numberOfLines={1} style={styles.alertName}>
          {athleteName(alert.athlete)}
        </Text>
        <Text style={styles.detail}>{reason()}</Text>
      </View>
    </Pressable>
  );
}

/** Gold, silver and bronze; the others have none. */
const medals = ['#FFD700', '#C0C0C0', '#CD7F32'];

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    title: { ...typography.h3, color: colors.text },
    subtitle: {
      ...typography.caption,
      fontWeight: typography.weights.semibold,
      color: colors.textSecondary,
    },
    rows: { gap: spacing.xs },
    row: {
      flexDirection: 'row',
      alignItems: 'center',
      gap: 12,
      minHeight: 52,
      paddingHorizontal: 12,
      paddingVertical: spacing.xs,
      borderRadius: borderRadius.md,
      backgroundColor: colors.background,
    },
    // Dark in both palettes, or the medals could not be read.
    rank: {
      alignItems: 'center',
      justifyContent: 'center',
      width: 28,
      height: 28,
      borderRadius: borderRadius.full,
      backgroundColor: darkColors.surface,
    },
    rankText: { ...typography.caption, fontWeight: 'bold', color: darkColors.textSecondary },
    name: { flex: 1, ...typography.body, color: colors.text },
    result: { alignItems: 'flex-end' },
    accuracy: {
      ...typography.body,
      fontWeight: typography.weights.semibold,
      fontVariant: ['tabular-nums'],
      color: colors.text,
    },
    detail: { fontSize: 13, color: colors.textSecondary },
    alert: { borderLeftWidth: 4, borderLeftColor: colors.warning },
    sign: { width: 20, textAlign: 'center', fontSize: 18, color: colors.text },
    texts: { flex: 1 },
    alertName: { ...typography.body, color: colors.text },
  }),
);
