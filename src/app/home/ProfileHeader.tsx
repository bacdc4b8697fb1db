import IconCircleCheck from '@tabler/icons-react-native/IconCircleCheck';
import IconStarFilled from '@tabler/icons-react-native/IconStarFilled';
import { useTranslation } from 'react-i18next';
import { StyleSheet, Text, View } from 'react-native';
import { useIsAway } from '@/features/health/availability/useIsAway';
import { RecoveryScoreBadge } from '@/features/health/components/RecoveryScoreBadge';
import { TrainingAdvice } from '@/features/health/components/TrainingAdvice';
import { useReadiness } from '@/features/health/visible/useReadiness';
import { useVisibleHealth } from '@/features/health/visible/useVisibleHealth';
import { Pressable } from '@/ui/components/Pressable';
import { ArrowRightIcon } from '@/ui/icons/arrowIcons';
import { useResponsive } from '@/ui/responsive';
import { makeStyles } from '@/ui/theme/makeStyles';
import { useColors } from '@/ui/theme/ThemeProvider';
import { borderRadius, spacing, typography } from '@/ui/theme/tokens';
import type { MyProfile } from './myProfile';

interface Props {
  profile: MyProfile;
  isCheckInDone: boolean;
  onPress: () => void;
}

/** Who the user is as an athlete, and how ready for today's training. */
export function ProfileHeader({ profile, isCheckInDone, onPress }: Props) {
  const { t } = useTranslation();
  const styles = useStyles();
  const colors = useColors();
  const { isTablet } = useResponsive();
  const { athleteId, initial, coachName } = profile;
  const { score } = useReadiness(athleteId);
  const { nights, metrics } = useVisibleHealth(athleteId);
  const isAway = useIsAway(athleteId);
  const isMeasured = nights.length > 0 || metrics.length > 0;
  const name = profile.displayName || t('myProfile.myProfile');
  const spoken = [
    t('common.labelled', { label: t('myProfile.myProfile'), value: name }),
    score?.recommendation &&
      t('common.labelled', { label: t('health.recovery.title'), value: score.score }),
    !isAway && score?.recommendation && t(`health.recovery.recommendation.${score.recommendation}`),
    isCheckInDone && t('diary.alreadyLoggedToday'),
  ];
  return (
    <Pressable
      role="button"
      aria-label={spoken.filter(Boolean).join(', ')}
      onPress={onPress}
      style={styles.profile}
    >
      <View style={styles.header}>
        <View style={[styles.avatar, isTablet && styles.avatarTablet]}>
          <Text style={styles.initial}>{initial}</Text>
          <View style={styles.star}>
            <IconStarFilled size={10} color={colors.textDark} />
          </View>
        </View>
        <View style={styles.names}>
          <Text style={styles.label}>{t('myProfile.myProfile')}</Text>
          <View style={styles.nameLine}>
            <Text style={[styles.name, isTablet && styles.nameTablet]}>{name}</Text>
            {score?.hasScore && <RecoveryScoreBadge size="small" score={score} />}
            {isCheckInDone && <IconCircleCheck size={18} color={colors.success} />}
          </View>
          {coachName ? (
            <Text numberOfLines={1} style={styles.detail}>
              {t('common.labelled', { label: t('myConnections.coach'), value: coachName })}
            </Text>
          ) : null}
        </View>
        <ArrowRightIcon size={20} color={colors.textSecondary} />
      </View>
      {score && (score.hasScore || isMeasured) && (
        <TrainingAdvice athleteId={athleteId} score={score} />
      )}
    </Pressable>
  );
}

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    profile: { gap: spacing.md, borderRadius: borderRadius.md },
    header: { flexDirection: 'row', alignItems: 'center', gap: 12 },
    avatar: {
      alignItems: 'center',
      justifyContent: 'center',
      width: 48,
      height: 48,
      borderRadius: borderRadius.full,
      backgroundColor: colors.primary,
    },
    avatarTablet: { width: 56, height: 56 },
    initial: { ...typography.h3, color: colors.textDark },
    star: {
      position: 'absolute',
      right: -2,
      bottom: -2,
      alignItems: 'center',
      justifyContent: 'center',
      width: 18,
      height: 18,
      borderWidth: 2,
      borderColor: colors.surface,
      borderRadius: borderRadius.full,
      backgroundColor: colors.warning,
    },
    names: { flex: 1, gap: 2 },
    label: { ...typography.label, color: colors.textAccent },
    nameLine: {
      flexDirection: 'row',
      flexWrap: 'wrap',
      alignItems: 'center',
      columnGap: spacing.sm,
    },
    name: {
      ...typography.body,
      flexShrink: 1,
      fontWeight: typography.weights.bold,
      color: colors.text,
    },
    nameTablet: { fontSize: 18 },
    detail: { ...typography.small, color: colors.textSecondary },
  }),
);
