import { memo } from 'react';
import { useTranslation } from 'react-i18next';
import { StyleSheet, Text, View } from 'react-native';
import { Pressable } from '@/ui/components/Pressable';
import { useUnrepeated } from '@/ui/hooks/useUnrepeated';
import { borderRadius, spacing, successFill, typography } from '@/ui/theme/tokens';
import { type Board, DRY_FIRE_SLOTS, emptyBoard } from '../model/dryFireBoard';
import type { TargetOrderDraft } from '../model/targetOrder';

interface Props {
  hits?: Board | null;
  /** Off where only the order is set. */
  showHits?: boolean;
  /** The number of the shot that each target gets, drawn on it. */
  order?: TargetOrderDraft | null;
  editable?: boolean;
  /** Gets the target's index from the left. */
  onToggle: (index: number) => void;
}

/** The plate of five targets. A hit one turns white, as on the range. */
export const DryFireBoard = memo(function DryFireBoard(props: Props) {
  const { hits, showHits = true, order, editable = true, onToggle } = props;
  const { t } = useTranslation();
  const toggle = useUnrepeated(onToggle);
  const slots = showHits && hits?.length === DRY_FIRE_SLOTS ? hits : emptyBoard();
  const stateOf = (isHit: boolean, position: number | null | undefined) => {
    if (showHits) return t(isHit ? 'shooting.quickTallyHit' : 'shooting.quickTallyMiss');
    return position
      ? t('athletes.targetOrder.position', { position })
      : t('athletes.targetOrder.positionUnset');
  };
  return (
    <View style={styles.board}>
      {slots.map((isHit, index) => (
        <Pressable
          key={index}
          role="button"
          aria-label={`${t('shooting.quickTallyTarget')} ${index + 1}: ${stateOf(isHit, order?.[index])}`}
          disabled={!editable}
          onPress={() => toggle(index)}
          style={styles.slot}
        >
          <View style={[styles.target, isHit && styles.hit]}>
            <Text allowFontScaling={false} style={[styles.number, isHit && styles.numberOnHit]}>
              {order?.[index]}
            </Text>
          </View>
        </Pressable>
      ))}
    </View>
  );
});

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
  hit: { borderWidth: 3, borderColor: successFill, backgroundColor: '#FFFFFF' },
  number: { fontSize: 13, fontWeight: typography.weights.bold, color: '#FFFFFF' },
  numberOnHit: { color: '#000000' },
});
