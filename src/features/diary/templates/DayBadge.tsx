/*
 * Draws a short text on a rounded badge whose colour follows from the entry type. The text colour
 * is worked out from that background, so the two are set together at render time while the shape
 * stays fixed.
 */
import { StyleSheet, Text } from 'react-native';
import { useColors } from '@/ui/theme/ThemeProvider';
import { borderRadius, getContrastTextColor, spacing, typography } from '@/ui/theme/tokens';
import { getEntryTypeColor } from '../icons/typeColors';
import type { DiaryTemplateEntry } from '../model/diaryTemplate';

/** Which day of a template it is, on the colour of what happens on it. */
export function DayBadge({ type, text }: { type: DiaryTemplateEntry['entry_type']; text: string }) {
  const backgroundColor = getEntryTypeColor(type, useColors());
  return (
    <Text style={[styles.badge, { color: getContrastTextColor(backgroundColor), backgroundColor }]}>
      {text}
    </Text>
  );
}

/**
 * `overflow: 'hidden'` is what makes the background of a `Text` follow the round corners on iOS.
 * The minimum width keeps a single digit from making a narrow badge.
 */
const styles = StyleSheet.create({
  badge: {
    overflow: 'hidden',
    minWidth: 28,
    paddingHorizontal: spacing.sm,
    borderRadius: borderRadius.full,
    lineHeight: 28,
    textAlign: 'center',
    ...typography.caption,
    fontWeight: typography.weights.bold,
  },
});
