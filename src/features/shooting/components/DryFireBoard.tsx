import { useTranslation } from 'react-i18next';
import { Pressable, StyleSheet, Text, View } from 'react-native';
import type { TargetOrderDraft } from '@/features/shooting/model/targetOrder';
import { borderRadius, spacing, typography } from '@/ui/theme/tokens';

interface Props {
  /** The number of the shot that each target gets, drawn on it. */
  order: TargetOrderDraft;
  /** Gets the target's index from the left. */
  onToggle: (index: number) => void;
}

/** The plate of five targets. */
export function DryFireBoard({ order, onToggle }: Props) {
  const { t } = useTranslation();
  return (
    <View style={styles.board}>
      {order.map((position, index) => {
        const state = position
          ? t('athletes.targetOrder.position', { position })
          : t('athletes.targetOrder.positionUnset');
        return (
          <Pressable
            key={index}
            role="button"
            aria-label={`${t('shooting.quickTallyTarget')} ${index + 1}: ${state}`}
            onPress={() => onToggle(index)}
            style={styles.slot}
          >
            <View style={styles.target}>
              <Text allowFontScaling={false} style={styles.number}>
                {position}
              </Text>
            </View>
          </Pressable>
        );
      })}
    </View>
  );
}

// White with black targets in both palettes, as on the range.
const styles = StyleSheet.create({
  board: {
    flexDirection: 'row',
    alignSelf: 'flex-start',
    paddingHorizontal: spacing.xs,
    borderRadius: borderRadius.md,
    borderWidth: 1,
    borderColor: '#00000033',
    backgroundColor: '#FFFFFF',
  },
  // Larger than the target, for thumbs in gloves.
  slot: { alignItems: 'center', justifyContent: 'center', width: 44, height: 44 },
  target: {
    alignItems: 'center',
    justifyContent: 'center',
    width: 26,
    height: 26,
    borderRadius: borderRadius.full,
    backgroundColor: '#000000',
  },
  number: { fontSize: 13, fontWeight: typography.weights.bold, color: '#FFFFFF' },
});
