import { type NavigationProp, useNavigation } from '@react-navigation/native';
import { useTranslation } from 'react-i18next';
import { StyleSheet, Text, View } from 'react-native';
import type { ScreenRoutes } from '@/shared/routes';
import { ActionButton } from '@/ui/components/ActionButton';
import { Pressable } from '@/ui/components/Pressable';
import { makeStyles } from '@/ui/theme/makeStyles';
import { borderRadius, spacing, typography } from '@/ui/theme/tokens';
import { joinedText } from './LiveMapBanner';
import type { LiveSharing } from './useLiveSharing';

interface Props {
  sharing: LiveSharing;
  /** The next map must not get what was told on this one. */
  onLeave: () => void;
}

/** The live map that the rider has joined, or the way to one. */
export function LiveMapSection({ sharing, onLeave }: Props) {
  const { t } = useTranslation();
  const styles = useStyles();
  const navigation = useNavigation<NavigationProp<ScreenRoutes>>();
  const { session, isOn } = sharing;
  return (
    <View style={styles.section}>
      <Text role="heading" aria-level={2} style={styles.title}>
        {t('liveMap.sectionTitle')}
      </Text>
      {session ? (
        <View style={styles.card}>
          <Text style={styles.name}>{joinedText(t, session)}</Text>
          <Text style={styles.hint}>
            {isOn
              ? t('liveMap.keepsJoin')
              : t('liveMap.liveHint', { seconds: session.broadcastIntervalSeconds })}
          </Text>
          <ActionButton
            label={t(isOn ? 'liveMap.stop' : 'liveMap.start')}
            look={isOn ? 'danger' : 'primary'}
            onPress={sharing.toggle}
          />
          <ActionButton
            label={t('liveMap.leave')}
            look="remove"
            onPress={() => {
              onLeave();
              sharing.leave();
            }}
          />
          <Text style={styles.hint}>{t('liveMap.leaveHint')}</Text>
        </View>
      ) : (
        <Pressable
          role="button"
          onPress={() => navigation.navigate('QRScanner')}
          style={styles.card}
        >
          <Text style={styles.name}>{t('liveMap.notJoined')}</Text>
          <Text style={styles.link}>{`${t('liveMap.scanToJoin')} →`}</Text>
        </Pressable>
      )}
    </View>
  );
}

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    section: { gap: spacing.sm },
    title: { ...typography.h3, color: colors.text },
    card: {
      gap: spacing.md,
      padding: spacing.md,
      borderRadius: borderRadius.lg,
      backgroundColor: colors.surface,
    },
    name: { ...typography.body, color: colors.text },
    hint: { ...typography.caption, color: colors.textSecondary },
    link: { ...typography.caption, color: colors.textAccent },
  }),
);
