import { useTranslation } from 'react-i18next';
import { ActivityIndicator, StyleSheet, Text, View } from 'react-native';
import { useStore } from '@/data/store/useStore';
import { LogActivityRow } from '@/features/diary/wizard/LogActivityRow';
import { AvailabilityRow } from '@/features/health/availability/AvailabilityRow';
import { CheckInRow } from '@/features/health/checkin/CheckInRow';
import { useIsCheckInDone } from '@/features/health/checkin/useIsCheckInDone';
import { TodaysSessionsWidget } from '@/features/plans/logging/TodaysSessionsWidget';
import { formatTotalDuration } from '@/shared/durations';
import { formatNumber } from '@/shared/formatNumber';
import { Pressable } from '@/ui/components/Pressable';
import { useResponsive } from '@/ui/responsive';
import { makeStyles } from '@/ui/theme/makeStyles';
import { useColors } from '@/ui/theme/ThemeProvider';
import { borderRadius, spacing, typography } from '@/ui/theme/tokens';
import { ConnectPrompt } from './ConnectPrompt';
import { type MyProfile, myProfile } from './myProfile';
import { ProfileHeader } from './ProfileHeader';
import { useOtherTabs } from './useOtherTabs';
import { useWeekSummary } from './useWeekSummary';

/** The signed-in user as an athlete, or the way to become one. */
export function MyProfileCard() {
  const user = useStore((state) => state.user);
  const connections = useStore((state) => state.athleteConnections);
  const athletes = useStore((state) => state.athletes);
  const profile = myProfile(user, connections, athletes);
  const isStillComing = useStore((state) => !state.isInitialSyncComplete) && user?.my_athlete_id;
  if (profile) return <ProfileCard key={profile.athleteId} profile={profile} />;
  return isStillComing ? null : <ConnectPrompt />;
}

function ProfileCard({ profile }: { profile: MyProfile }) {
  const styles = useStyles();
  const { isTablet } = useResponsive();
  const { openAthlete, openAvailability, openPlanCalendar, diaryWays } = useOtherTabs();
  const { athleteId } = profile;
  const isCheckInDone = useIsCheckInDone(athleteId);
  return (
    <View style={[styles.card, isTablet && styles.cardTablet]}>
      <ProfileHeader
        profile={profile}
        isCheckInDone={isCheckInDone === true}
        onPress={() => openAthlete(athleteId)}
      />
      <AvailabilityRow athleteId={athleteId} onPress={() => openAvailability(athleteId)} />
      <CheckInRow athleteId={athleteId} isDone={isCheckInDone !== false} />
      <ThisWeek athleteId={athleteId} onPress={() => openAthlete(athleteId)} />
      <TodaysSessionsWidget
        embedded
        athleteId={athleteId}
        onViewAllPress={() => openPlanCalendar(athleteId)}
      />
      <LogActivityRow athleteId={athleteId} {...diaryWays} />
    </View>
  );
}

function ThisWeek({ athleteId, onPress }: { athleteId: string; onPress: () => void }) {
  const { t } = useTranslation();
  const styles = useStyles();
  const colors = useColors();
  const { summary, isLoading } = useWeekSummary(athleteId);
  if (isLoading) {
    return (
      <View style={[styles.section, styles.loading]}>
        <ActivityIndicator size="small" color={colors.info} />
        <Text style={styles.detail}>{t('common.loading')}</Text>
      </View>
    );
  }
  if (!summary) return null;
  const { entryCount, totalDuration, totalDistance } = summary;
  const figures = [
    { value: `${entryCount}`, label: t('myProfile.activities', { count: entryCount }) },
    totalDuration > 0 && {
      value: formatTotalDuration(totalDuration),
      label: t('myProfile.totalTime'),
    },
    totalDistance > 0 && {
      value: `${formatNumber(totalDistance)} km`,
      label: t('myProfile.distance'),
    },
  ];
  return (
    <Pressable role="button" onPress={onPress} style={styles.section}>
      <Text style={styles.label}>{t('myProfile.thisWeek')}</Text>
      <View style={styles.figures}>
        {figures.map(
          (figure) =>
            figure && (
              <View key={figure.label} style={styles.figure}>
                <Text style={styles.value}>{figure.value}</Text>
                <Text style={styles.detail}>{figure.label}</Text>
              </View>
            ),
        )}
      </View>
    </Pressable>
  );
}

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    card: {
      gap: spacing.md,
      padding: spacing.md,
      borderWidth: 2,
      borderColor: colors.primary,
      borderRadius: borderRadius.lg,
      backgroundColor: colors.surface,
    },
    cardTablet: { padding: spacing.lg },
    label: { ...typography.label, color: colors.textAccent },
    detail: { ...typography.small, color: colors.textSecondary },
    section: {
      gap: spacing.sm,
      paddingTop: spacing.md,
      borderTopWidth: 1,
      borderTopColor: colors.border,
    },
    loading: { flexDirection: 'row', alignItems: 'center' },
    figures: { flexDirection: 'row', flexWrap: 'wrap', gap: spacing.md },
    figure: { flexGrow: 1 },
    value: { ...typography.h3, color: colors.textInfo },
  }),
);
