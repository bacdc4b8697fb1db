import { useTranslation } from 'react-i18next';
import { StyleSheet, Text, View } from 'react-native';
import { Pressable } from '@/ui/components/Pressable';
import { haptics } from '@/ui/haptics';
import { useColors } from '@/ui/theme/ThemeProvider';
import { spacing, typography } from '@/ui/theme/tokens';

interface Props {
  count: number;
  total: number;
  /** Above the film, which is dark in both palettes. */
  isOnFilm: boolean;
  /** To the picture that is shown: handles can't be dragged to one of thousands. */
  onSet: (edge: 'start' | 'end') => void;
  onReset: () => void;
}

export function TrimFooter({ count, total, isOnFilm, onSet, onReset }: Props) {
  const { t } = useTranslation();
  const colors = useColors();
  const plain = isOnFilm ? '#FFFFFF' : colors.text;
  const word = (label: string, color: string, onPress: () => void) => (
    <Pressable
      role="button"
      onPress={() => {
        haptics.selection();
        onPress();
      }}
      style={styles.button}
    >
      <Text style={[styles.word, { color }]}>{label}</Text>
    </Pressable>
  );
  return (
    <View>
      <View style={styles.row}>
        {word(t('videoAnalyzer.trimSetStart'), plain, () => onSet('start'))}
        {word(t('videoAnalyzer.trimSetEnd'), plain, () => onSet('end'))}
        {word(t('videoAnalyzer.trimReset'), isOnFilm ? '#FF8A80' : colors.textError, onReset)}
      </View>
      <Text style={[styles.summary, { color: plain }]}>
        {t('videoAnalyzer.trimSummary', { count, total })}
      </Text>
    </View>
  );
}

const styles = StyleSheet.create({
  row: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    justifyContent: 'space-between',
    columnGap: spacing.md,
  },
  summary: typography.caption,
  button: { minHeight: 44, minWidth: 44, justifyContent: 'center' },
  word: { ...typography.caption, fontWeight: '600' },
});
