import { useTranslation } from 'react-i18next';
import { StyleSheet, Text } from 'react-native';
import { useColors } from '@/ui/theme/ThemeProvider';
import { borderRadius, getContrastTextColor, typography } from '@/ui/theme/tokens';
import type { EntryType } from '../model/diaryEntry';
import { getEntryTypeColor } from './typeColors';

/** An entry's type on its colour. */
export function EntryTypeBadge({ type }: { type: EntryType }) {
  const { t } = useTranslation();
  const ground = getEntryTypeColor(type, useColors());
  return (
    <Text
      numberOfLines={1}
      style={[styles.type, { backgroundColor: ground, color: getContrastTextColor(ground) }]}
    >
      {t(`diary.entryTypes.${type}`, { defaultValue: type })}
    </Text>
  );
}

const styles = StyleSheet.create({
  type: {
    flexShrink: 1,
    overflow: 'hidden',
    paddingHorizontal: 8,
    paddingVertical: 3,
    borderRadius: borderRadius.sm,
    textTransform: 'uppercase',
    fontSize: 11,
    fontWeight: typography.weights.bold,
  },
});
