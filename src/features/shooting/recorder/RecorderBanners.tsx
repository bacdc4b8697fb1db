import { useTranslation } from 'react-i18next';
import { StyleSheet, Text, View } from 'react-native';
import { rowsBy } from '@/data/rows';
import { useStore } from '@/data/store/useStore';
import { translateSessionType } from '@/shared/translate';
import { Pressable } from '@/ui/components/Pressable';
import { useCoverLastPress } from '@/ui/hooks/useCoverLastPress';
import { makeStyles } from '@/ui/theme/makeStyles';
import { borderRadius, getContrastTextColor, typography } from '@/ui/theme/tokens';
import type { ShootingSessionType } from '../model/shootingSession';
import { useBookState, useCurrentTarget, useIsOffList } from './useRecorder';

/** Instead of the controls: what is shown, and that it can't be changed. */
export function ReadOnlyBanner() {
  const { t } = useTranslation();
  const styles = useStyles();
  const type = useCurrentTarget((target) => target.type);
  const stance = useCurrentTarget((target) => target.stance);
  const athleteId = useBookState((state) => state.athleteId);
  // Deleted elsewhere, or no longer shared, while the recorder was open.
  const isGone = useStore(({ athletes }) => rowsBy(athletes, 'id', athleteId).length === 0);
  const isOffList = useIsOffList();
  return (
    <View style={styles.readOnly}>
      <Text style={styles.readOnlyText}>
        {t(
          isOffList
            ? 'shooting.offStartList'
            : isGone
              ? 'athletes.notFound'
              : 'common.viewOnlyMode',
        )}
      </Text>
      <View style={styles.badges}>
        <Text style={[styles.badge, styles[type]]}>{translateSessionType(t, type)}</Text>
        <Text style={styles.badge}>{t(`shooting.${stance}`)}</Text>
      </View>
    </View>
  );
}

/** Nothing is saved before the recorder knows whose it is. */
export function NoAthleteBanner({ onPress }: { onPress: () => void }) {
  const { t } = useTranslation();
  const styles = useStyles();
  const isMissing = useBookState((state) => state.athleteId === null);
  useCoverLastPress(isMissing);
  if (!isMissing) return null;
  return (
    <Pressable role="button" onPress={onPress} style={styles.noAthlete}>
      <Text style={styles.noAthleteText}>{t('shooting.selectAthleteToSave')}</Text>
    </Pressable>
  );
}

const useStyles = makeStyles((colors) => {
  const grounds: Record<ShootingSessionType, string> = {
    training: colors.primary,
    zeroing: colors.warning,
    race: colors.error,
  };
  return StyleSheet.create({
    readOnly: {
      alignItems: 'center',
      gap: 4,
      marginBottom: 4,
      paddingVertical: 6,
      paddingHorizontal: 12,
      backgroundColor: colors.warning,
    },
    readOnlyText: {
      textAlign: 'center',
      fontSize: 12,
      fontWeight: typography.weights.semibold,
      color: colors.textDark,
    },
    badges: { flexDirection: 'row', gap: 6 },
    badge: {
      overflow: 'hidden',
      paddingHorizontal: 8,
      paddingVertical: 2,
      borderRadius: borderRadius.sm,
      backgroundColor: 'rgba(0,0,0,0.2)',
      fontSize: 11,
      fontWeight: typography.weights.semibold,
      color: colors.textDark,
    },
    training: { backgroundColor: grounds.training },
    zeroing: { backgroundColor: grounds.zeroing },
    race: { backgroundColor: grounds.race, color: getContrastTextColor(grounds.race) },
    noAthlete: {
      alignItems: 'center',
      justifyContent: 'center',
      minHeight: 44,
      paddingHorizontal: 12,
      backgroundColor: colors.info,
    },
    noAthleteText: {
      textAlign: 'center',
      fontSize: 13,
      fontWeight: typography.weights.medium,
      color: colors.background,
    },
  });
});
