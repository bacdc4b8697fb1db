import { useTranslation } from 'react-i18next';
import { Pressable, StyleSheet, Text, View } from 'react-native';
import { storage } from '@/data/storage/storage';
import { LANGUAGE_NAMES, type Language, SUPPORTED_LANGUAGES } from '@/i18n/languages';
import { makeStyles } from '@/ui/theme/makeStyles';
import { spacing, typography } from '@/ui/theme/tokens';
import { logger } from '../shared/logger';

/** Until an account brings its own language. */
export function LanguageChoice() {
  const { i18n } = useTranslation();
  const styles = useStyles();

  const choose = async (language: Language) => {
    await i18n.changeLanguage(language);
    await storage
      .setLanguage(language)
      .catch((error) => logger.warn('[LanguageChoice] Failed to keep the language:', error));
  };

  return (
    <View role="radiogroup" style={styles.languages}>
      {SUPPORTED_LANGUAGES.map((language) => {
        const isChosen = language === i18n.language;
        return (
          <Pressable
            key={language}
            role="radio"
            aria-checked={isChosen}
            onPress={() => choose(language)}
            style={styles.language}
          >
            <Text style={[styles.name, isChosen && styles.chosen]}>{LANGUAGE_NAMES[language]}</Text>
          </Pressable>
        );
      })}
    </View>
  );
}

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    languages: { flexDirection: 'row', flexWrap: 'wrap', justifyContent: 'center' },
    language: { justifyContent: 'center', minHeight: 44, paddingHorizontal: spacing.sm },
    name: { ...typography.caption, color: colors.textSecondary },
    chosen: { fontWeight: typography.weights.semibold, color: colors.textAccent },
  }),
);
