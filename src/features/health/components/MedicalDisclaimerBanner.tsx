import { useState } from 'react';
import { useTranslation } from 'react-i18next';
import { type StyleProp, StyleSheet, Text, View, type ViewStyle } from 'react-native';
import { Pressable } from '@/ui/components/Pressable';
import { InfoIcon, WarningIcon } from '@/ui/icons/statusIcons';
import { makeStyles } from '@/ui/theme/makeStyles';
import { useColors } from '@/ui/theme/ThemeProvider';
import { borderRadius, spacing, typography } from '@/ui/theme/tokens';
import { type DisclaimerType, disclaimerText, MedicalDisclaimer } from './MedicalDisclaimer';

interface Props {
  type?: DisclaimerType;
  /** One quiet line, for a card. */
  compact?: boolean;
  style?: StyleProp<ViewStyle>;
}

/** Says that advice from health data is no doctor's, and leads to the whole of it. */
export function MedicalDisclaimerBanner({ type, compact = false, style }: Props) {
  const { t } = useTranslation();
  const styles = useStyles();
  const colors = useColors();
  const [isOpen, setIsOpen] = useState(false);
  const open = () => setIsOpen(true);
  const text = t(disclaimerText(type));
  return (
    <>
      {compact ? (
        <Pressable
          role="button"
          aria-label={t('medicalDisclaimer.viewFullDisclaimer')}
          onPress={open}
          style={[styles.line, style]}
        >
          <InfoIcon size={16} color={colors.textSecondary} />
          <Text numberOfLines={2} style={styles.lineText}>
            {text}
          </Text>
        </Pressable>
      ) : (
        <View style={[styles.banner, style]}>
          <WarningIcon size={20} color={colors.warning} />
          <View style={styles.texts}>
            <Text style={styles.title}>{t('medicalDisclaimer.notMedicalDevice')}</Text>
            <Text style={styles.text}>{text}</Text>
            <Pressable role="button" onPress={open} style={styles.more}>
              <Text style={styles.moreText}>{t('medicalDisclaimer.learnMore')}</Text>
            </Pressable>
          </View>
        </View>
      )}
      {isOpen && <MedicalDisclaimer type={type} onClose={() => setIsOpen(false)} />}
    </>
  );
}

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    line: {
      flexDirection: 'row',
      alignItems: 'center',
      gap: spacing.sm,
      minHeight: 44,
      marginVertical: -spacing.sm,
    },
    lineText: { ...typography.small, flex: 1, color: colors.textSecondary },
    banner: {
      flexDirection: 'row',
      gap: spacing.sm,
      padding: spacing.md,
      borderWidth: 1,
      borderColor: `${colors.warning}60`,
      borderRadius: borderRadius.md,
      backgroundColor: `${colors.warning}15`,
    },
    texts: { flex: 1, gap: spacing.xs },
    title: {
      ...typography.caption,
      fontWeight: typography.weights.semibold,
      color: colors.textWarning,
    },
    text: { ...typography.caption, color: colors.text },
    more: { alignSelf: 'flex-start', justifyContent: 'center', minHeight: 44 },
    moreText: {
      ...typography.caption,
      fontWeight: typography.weights.semibold,
      color: colors.textAccent,
    },
  }),
);
