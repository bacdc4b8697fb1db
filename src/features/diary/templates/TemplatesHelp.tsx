/*
 * Explains templates in a card: a title, a description and four numbered steps, with texts that
 * come from the translations. It keeps no state about being hidden. The cross in the header and
 * the button at the bottom both call `onDismiss`, and the card goes only when the parent stops
 * rendering it.
 */
import { useTranslation } from 'react-i18next';
import { StyleSheet, Text, View } from 'react-native';
import { ActionButton } from '@/ui/components/ActionButton';
import { Card } from '@/ui/components/Card';
import { Pressable } from '@/ui/components/Pressable';
import { CloseIcon } from '@/ui/icons/actionIcons';
import { InfoIcon } from '@/ui/icons/statusIcons';
import { makeStyles } from '@/ui/theme/makeStyles';
import { useColors } from '@/ui/theme/ThemeProvider';
import { borderRadius, spacing, typography } from '@/ui/theme/tokens';

/**
 * Each number is the digit in the circle, the React key and the end of a translation key: 3 reads
 * `helpStep3`. Another step needs a text under the next number. `as const` keeps the numbers
 * literal, so the type of the built key stays exact too.
 */
const steps = [1, 2, 3, 4] as const;

export function TemplatesHelp({ onDismiss }: { onDismiss: () => void }) {
  const { t } = useTranslation();
  const styles = useStyles();
  const colors = useColors();
  // The digits don't grow with the system's font size, since their circle has a fixed one; the
  // step texts beside them do.
  return (
    <View style={styles.help}>
      <Card>
        <View style={styles.header}>
          <InfoIcon size={20} color={colors.textAccent} />
          <Text role="heading" aria-level={2} style={styles.title}>
            {t('diary.templates.helpTitle')}
          </Text>
          <Pressable
            role="button"
            aria-label={t('common.dismiss')}
            onPress={onDismiss}
            style={styles.close}
          >
            <CloseIcon size={20} color={colors.textSecondary} />
          </Pressable>
        </View>
        <Text style={styles.text}>{t('diary.templates.helpDescription')}</Text>
        {steps.map((step) => (
          <View key={step} style={styles.step}>
            <Text allowFontScaling={false} style={styles.number}>
              {step}
            </Text>
            <Text style={[styles.text, styles.fill]}>{t(`diary.templates.helpStep${step}`)}</Text>
          </View>
        ))}
        <ActionButton look="choice" label={t('diary.templates.hideHelp')} onPress={onDismiss} />
      </Card>
    </View>
  );
}

/**
 * `close` pads the 20 point icon by 12 on each side, for a touch area of 44, and its negative
 * margin keeps that from stretching the header. In `number`, a line height equal to the height
 * centres the digit.
 */
const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    help: { marginBottom: spacing.md },
    header: { flexDirection: 'row', alignItems: 'center', gap: spacing.sm },
    title: {
      flex: 1,
      ...typography.body,
      fontWeight: typography.weights.semibold,
      color: colors.text,
    },
    close: { margin: -spacing.sm, padding: 12 },
    text: { ...typography.caption, lineHeight: 20, color: colors.textSecondary },
    fill: { flex: 1 },
    step: { flexDirection: 'row', gap: spacing.sm },
    number: {
      overflow: 'hidden',
      width: 20,
      height: 20,
      borderRadius: borderRadius.full,
      lineHeight: 20,
      textAlign: 'center',
      fontSize: 12,
      fontWeight: typography.weights.bold,
      color: colors.textDark,
      backgroundColor: colors.primary,
    },
  }),
);
