import { useTranslation } from 'react-i18next';
import { StyleSheet, Text, View } from 'react-native';
import { LANGUAGE_NAMES, type Language, SUPPORTED_LANGUAGES } from '@/i18n/languages';
import { Pressable } from '@/ui/components/Pressable';
import { haptics } from '@/ui/haptics';
import { makeStyles } from '@/ui/theme/makeStyles';
import { borderRadius, spacing, typography } from '@/ui/theme/tokens';
import { speakLanguage } from '../settings/changeLanguage';

const flags = { en: '🇬🇧', cs: '🇨🇿', de: '🇩🇪', pl: '🇵🇱', fr: '🇫🇷' };

interface Props {
  value: Language;
  onChange: (language: Language) => void;
  disabled: boolean;
}

/** The app speaks the chosen language at once. */
export function LanguageChips({ value, onChange, disabled }: Props) {
  const { t } = useTranslation();
  const styles = useStyles();
  return (
    <View>
      <Text style={styles.label}>{t('auth.preferredLanguage')}</Text>
      <View role="radiogroup" style={styles.chips}>
        {SUPPORTED_LANGUAGES.map((language) => {
          const isChosen = language === value;
          return (
            <Pressable
              key={language}
              role="radio"
              aria-label={LANGUAGE_NAMES[language]}
              aria-checked={isChosen}
              disabled={disabled}
              onPress={() => {
                haptics.light();
                onChange(language);
                void speakLanguage(language);
              }}
              style={[styles.chip, isChosen && styles.chosen]}
            >
              <Text style={styles.flag}>{flags[language]}</Text>
              <Text
                numberOfLines={1}
                adjustsFontSizeToFit
                style={[styles.name, isChosen && styles.chosenName]}
              >
                {LANGUAGE_NAMES[language]}
              </Text>
            </Pressable>
          );
        })}
      </View>
    </View>
  );
}

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    label: { ...typography.caption, marginBottom: spacing.xs, color: colors.textSecondary },
    chips: { flexDirection: 'row', flexWrap: 'wrap', gap: spacing.xs },
    // Wide as its word needs, wider where there is room.
    chip: {
      flexGrow: 1,
      flexShrink: 1,
      alignItems: 'center',
      justifyContent: 'center',
      minHeight: 60,
      paddingHorizontal: 2,
      borderWidth: 2,
      borderRadius: borderRadius.md,
      borderColor: colors.surfaceLight,
    },
    chosen: { borderColor: colors.textAccent },
    flag: { fontSize: 20 },
    name: { fontSize: 12, color: colors.textSecondary },
    chosenName: { fontWeight: typography.weights.bold, color: colors.text },
  }),
);
