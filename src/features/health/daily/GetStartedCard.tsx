import IconHeart from '@tabler/icons-react-native/IconHeart';
import { useState } from 'react';
import { useTranslation } from 'react-i18next';
import { StyleSheet, Text, View } from 'react-native';
import { Pressable } from '@/ui/components/Pressable';
import { ChevronRightIcon } from '@/ui/icons/arrowIcons';
import { makeStyles } from '@/ui/theme/makeStyles';
import { useColors } from '@/ui/theme/ThemeProvider';
import { borderRadius, spacing, typography } from '@/ui/theme/tokens';
import { HealthSettingsModal } from '../settings/HealthSettingsModal';

/** For an athlete of whom nothing is known yet: leads to the phone's health store. */
export function GetStartedCard() {
  const { t } = useTranslation();
  const styles = useStyles();
  const colors = useColors();
  const [isOpen, setIsOpen] = useState(false);
  const title = t('health.daily.getStartedTitle');
  return (
    <>
      <Pressable
        role="button"
        aria-label={title}
        onPress={() => setIsOpen(true)}
        style={styles.card}
      >
        <IconHeart size={32} color={colors.textAccent} />
        <View style={styles.texts}>
          <Text style={styles.title}>{title}</Text>
          <Text style={styles.text}>{t('health.daily.getStartedBody')}</Text>
        </View>
        <ChevronRightIcon size={20} color={colors.textSecondary} />
      </Pressable>
      <HealthSettingsModal visible={isOpen} onClose={() => setIsOpen(false)} />
    </>
  );
}

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    card: {
      flexDirection: 'row',
      alignItems: 'center',
      gap: 12,
      padding: spacing.md,
      borderWidth: 1,
      borderColor: colors.textAccent,
      borderRadius: borderRadius.lg,
      backgroundColor: colors.surface,
    },
    texts: { flex: 1, gap: spacing.xs },
    title: { ...typography.body, fontWeight: typography.weights.semibold, color: colors.text },
    text: { ...typography.caption, color: colors.textSecondary },
  }),
);
