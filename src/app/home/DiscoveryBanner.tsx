import { useFocusEffect } from '@react-navigation/native';
import IconLink from '@tabler/icons-react-native/IconLink';
import { useCallback, useState } from 'react';
import { useTranslation } from 'react-i18next';
import { StyleSheet, Text, View } from 'react-native';
import { useStore } from '@/data/store/useStore';
import { isInvitation } from '@/features/sharing/model/athleteConnection';
import { apiClient } from '@/server/apiClient';
import { sameSession } from '@/server/auth/sameSession';
import { logger } from '@/shared/logger';
import { AnimatedView, animations } from '@/ui/components/AnimatedView';
import { Pressable } from '@/ui/components/Pressable';
import { CloseIcon } from '@/ui/icons/actionIcons';
import { makeStyles } from '@/ui/theme/makeStyles';
import { useColors } from '@/ui/theme/ThemeProvider';
import { borderRadius, typography } from '@/ui/theme/tokens';
import { useOtherTabs } from './useOtherTabs';

/** Says that coaches keep profiles with the user's address, or invite to one, until it is waved away. */
export function DiscoveryBanner() {
  const { t } = useTranslation();
  const styles = useStyles();
  const colors = useColors();
  const { openConnections } = useOtherTabs();
  // Whoever began with a profile of her own would never hear of an invitation.
  const count = useStore(
    ({ discoveredAthletes, athleteConnections }) =>
      discoveredAthletes.length + athleteConnections.filter(isInvitation).length,
  );
  const userId = useStore((state) => state.user?.id);
  const isOnline = useStore((state) => state.isOnline);
  const [isDismissed, setIsDismissed] = useState(false);
  useFocusEffect(
    useCallback(() => {
      if (userId && isOnline) void discover();
    }, [userId, isOnline]),
  );
  if (isDismissed || count === 0) return null;
  return (
    <AnimatedView style={[styles.banner, appearing.fadeIn]}>
      <Pressable
        role="button"
        aria-label={t('discovery.bannerAccessibility', { count })}
        accessibilityHint={t('discovery.bannerHint')}
        onPress={openConnections}
        style={styles.main}
      >
        <View style={styles.icon}>
          <IconLink size={20} color={colors.textAccent} />
        </View>
        <View style={styles.texts}>
          <Text style={styles.title}>{t('discovery.bannerTitle', { count })}</Text>
          <Text style={styles.detail}>{t('discovery.bannerSubtitle')}</Text>
        </View>
      </Pressable>
      <Pressable
        role="button"
        aria-label={t('common.dismiss')}
        onPress={() => setIsDismissed(true)}
        style={styles.dismiss}
      >
        <CloseIcon size={20} color={colors.textSecondary} />
      </Pressable>
    </AnimatedView>
  );
}

async function discover(): Promise<void> {
  const isSignedIn = sameSession();
  try {
    const { data } = await apiClient.discoverAthletes();
    if (isSignedIn()) useStore.getState().setDiscoveredAthletes(data ?? []);
  } catch (failure) {
    logger.error('[DiscoveryBanner] Failed to fetch discovered athletes:', failure);
  }
}

const appearing = animations.create({
  fadeIn: {
    animationName: { from: { opacity: 0 }, to: { opacity: 1 } },
    animationDuration: '300ms',
  },
});

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    banner: {
      flexDirection: 'row',
      alignItems: 'center',
      borderWidth: 1,
      borderColor: `${colors.primary}40`,
      borderRadius: borderRadius.lg,
      backgroundColor: `${colors.primary}20`,
    },
    main: { flex: 1, flexDirection: 'row', alignItems: 'center', gap: 12, padding: 12 },
    icon: {
      alignItems: 'center',
      justifyContent: 'center',
      width: 40,
      height: 40,
      borderRadius: borderRadius.full,
      backgroundColor: colors.surface,
    },
    texts: { flex: 1 },
    title: { ...typography.body, fontWeight: typography.weights.semibold, color: colors.text },
    detail: { ...typography.caption, color: colors.textSecondary },
    dismiss: { alignItems: 'center', justifyContent: 'center', width: 48, minHeight: 48 },
  }),
);
