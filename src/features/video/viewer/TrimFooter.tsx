import { useTranslation } from 'react-i18next';
import { Pressable, StyleSheet, Text, View } from 'react-native';
import { haptics } from '@/ui/haptics';
import { shownPress } from '@/ui/theme/shownPress';
import { useColors } from '@/ui/theme/ThemeProvider';
import { spacing, typography } from '@/ui/theme/tokens';

interface Props {
  count: number;
  total: number;
  /** Above the film, which is dark in both palettes. */
  isOnFilm: boolean;
  onReset: () => void;
}

export function TrimFooter({ count, total, isOnFilm, onReset }: Props) {
  const { t } = useTranslation();
  const colors = useColors();
  return (
    <View style={styles.row}>
      <Text style={[styles.summary, { color: isOnFilm ? '#FFFFFF' : colors.text }]}>
        {t('videoAnalyzer.trimSummary', { count, total })}
      </Text>
      <Pressable
        role="button"
        onPress={() => {
          haptics.selection();
          onReset();
        }}
        style={shownPress(styles.reset)}
      >
        <Text style={[styles.word, { color: isOnFilm ? '#FF8A80' : colors.textError }]}>
          {t('videoAnalyzer.trimReset')}
        </Text>
      </Pressable>
    </View>
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center', gap: spacing.md },
  summary: { ...typography.caption, flex: 1 },
  reset: { minHeight: 44, justifyContent: 'center' },
  word: { ...typography.caption, fontWeight: '600' },
});
