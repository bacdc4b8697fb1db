import IconUser from '@tabler/icons-react-native/IconUser';
import { useTranslation } from 'react-i18next';
import { StyleSheet, Text, View } from 'react-native';
import { useStore } from '@/data/store/useStore';
import { Pressable } from '@/ui/components/Pressable';
import { ArrowRightIcon } from '@/ui/icons/arrowIcons';

import { makeStyles } from '@/ui/theme/makeStyles';
import { useColors } from '@/ui/theme/ThemeProvider';
import { borderRadius, spacing, typography } from '@/ui/theme/tokens';
import { useOtherTabs } from './useOtherTabs';

/** In place of the profile, for users who have none: the way to one, or word of the request for one. */
export function ConnectPrompt() {
  const { t } = useTranslation();
  const styles = useStyles();
  const colors = useColors();
  const { openConnections } = useOtherTabs();
  const isRequested = useStore((state) =>
    state.athleteConnections.some(
      ({ status, initiated_by }) => status === 'pending' && initiated_by === 'athlete',
    ),
  );
  const title = t(isRequested ? 'myProfile.requestOnItsWay' : 'myProfile.connectYourProfile');
  const detail = t(
    isRequested ? 'myConnections.waitingForApproval' : 'myProfile.connectDescription',
  );
  return (
    <Pressable
      role="button"
      aria-label={isRequested ? `${title}, ${detail}` : t('myProfile.connectPrompt')}
      onPress={openConnections}
      style={styles.card}
    >
      <View style={styles.icon}>
        <IconUser size={24} color={colors.info} />
      </View>
      <View style={styles.texts}>
        <Text style={styles.title}>{title}</Text>
        <Text style={styles.detail}>{detail}</Text>
      </View>
      <ArrowRightIcon size={20} color={colors.textSecondary} />
    </Pressable>
  );
}

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    card: {
      flexDirection: 'row',
      flexWrap: 'wrap',
      alignItems: 'center',
      gap: 12,
      padding: spacing.md,
      borderWidth: 1,
      borderStyle: 'dashed',
      borderColor: colors.info,
      borderRadius: borderRadius.lg,
      backgroundColor: colors.surface,
    },
    icon: {
      alignItems: 'center',
      justifyContent: 'center',
      width: 48,
      height: 48,
      borderRadius: borderRadius.full,
      backgroundColor: colors.surfaceLight,
    },
    texts: { flex: 1, minWidth: 120 },
    title: { ...typography.body, fontWeight: typography.weights.semibold, color: colors.text },
    detail: { ...typography.caption, color: colors.textSecondary },
  }),
);
