import { useTranslation } from 'react-i18next';
import { StyleSheet, Text, View } from 'react-native';
import { Pressable } from '@/ui/components/Pressable';
import { CheckIcon } from '@/ui/icons/actionIcons';
import { useColors } from '@/ui/theme/ThemeProvider';
import { borderRadius, spacing, typography } from '@/ui/theme/tokens';

interface Props {
  label: string;
  /** The frame by which both clips are aligned is set. */
  isMarked: boolean;
  onMark?: () => void;
}

/** Which of two clips it is, and the button that aligns them. It lies on the film. */
export function FrameHeader({ label, isMarked, onMark }: Props) {
  const { t } = useTranslation();
  const colors = useColors();
  const mark = t(isMarked ? 'videoAnalyzer.referenceMarked' : 'videoAnalyzer.markReference');
  return (
    <View style={styles.header}>
      <Text style={[styles.plate, styles.text]}>{label}</Text>
      {onMark && (
        <Pressable
          role="button"
          aria-label={`${label}: ${mark}`}
          aria-pressed={isMarked}
          onPress={onMark}
          style={styles.reach}
        >
          <View style={[styles.plate, styles.mark]}>
            {isMarked && <CheckIcon size={14} color={colors.primary} />}
            <Text style={[styles.text, styles.word]}>{mark}</Text>
          </View>
        </Pressable>
      )}
    </View>
  );
}

// Films are dark in both palettes.
const styles = StyleSheet.create({
  header: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    alignItems: 'center',
    justifyContent: 'space-between',
    paddingTop: 2,
    paddingHorizontal: spacing.xs,
    pointerEvents: 'box-none',
  },
  plate: {
    paddingHorizontal: spacing.sm,
    paddingVertical: 2,
    borderRadius: borderRadius.sm,
    backgroundColor: 'rgba(0,0,0,0.6)',
  },
  text: { ...typography.small, color: '#FFFFFF' },
  reach: { flexShrink: 1, justifyContent: 'center', minHeight: 44 },
  mark: { flexDirection: 'row', alignItems: 'center', gap: 2, paddingVertical: 6 },
  word: { flexShrink: 1, fontWeight: typography.weights.semibold },
});
