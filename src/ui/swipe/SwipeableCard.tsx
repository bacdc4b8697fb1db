import IconDotsVertical from '@tabler/icons-react-native/IconDotsVertical';
import type { ReactNode } from 'react';
import { useTranslation } from 'react-i18next';
import { type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native';
import { Pressable } from '@/ui/components/Pressable';
import { UnsavedMark } from '@/ui/components/UnsavedMark';
import { haptics } from '@/ui/haptics';
import { makeStyles } from '@/ui/theme/makeStyles';
import { useColors } from '@/ui/theme/ThemeProvider';
import { borderRadius, spacing } from '@/ui/theme/tokens';
import { SwipeableRow } from './SwipeableRow';
import type { SwipeAction } from './swipeActions';
import { delayRest, useRested } from './useRested';

interface Props {
  /** The record's. */
  name: string;
  /** What screen readers say of the card. */
  label: string;
  hint?: string;
  onPress: () => void;
  /** Shows what can be done, for a long press and the dots; left out where nothing can. */
  onOffer?: () => void;
  /** What else a long press does, where the record's actions stand elsewhere. */
  onLongPress?: () => void;
  leftActions?: SwipeAction[];
  rightActions?: SwipeAction[];
  /** False closes an open row. */
  canSwipe?: boolean;
  /** Only while rows are being ticked: a press ticks this one. */
  isChecked?: boolean;
  /** How far below the corner the dots stand, to be in line with the first words. */
  dotsTop?: number;
  /** The server has not taken a change of it yet. */
  isUnsent?: boolean;
  style?: StyleProp<ViewStyle>;
  children: ReactNode;
}

/** A record in a long list, with its actions behind a swipe, a long press and three dots. */
export function SwipeableCard(props: Props) {
  const { name, label, hint, onPress, onOffer, onLongPress = onOffer, style } = props;
  const { leftActions, rightActions, canSwipe, isChecked } = props;
  const { t } = useTranslation();
  const styles = useStyles();
  const colors = useColors();
  const { isRested, presses } = useRested();
  const content = (
    <>
      <Pressable
        {...presses}
        role={isChecked === undefined ? 'button' : 'checkbox'}
        aria-checked={isChecked}
        aria-label={label}
        accessibilityHint={hint}
        delayLongPress={500}
        onPress={() => {
          haptics.light();
          onPress();
        }}
        onLongPress={
          onLongPress &&
          (() => {
            haptics.medium();
            onLongPress();
          })
        }
        style={({ pressed }) => [styles.card, style, pressed && styles.pressed]}
      >
        {props.children}
        {props.isUnsent && (
          <View style={styles.unsent}>
            <UnsavedMark />
          </View>
        )}
      </Pressable>
      {onOffer && (
        <Pressable
          role="button"
          aria-label={t('common.labelled', { label: t('athletes.moreActions'), value: name })}
          onPress={onOffer}
          style={({ pressed }) => [styles.more, { top: props.dotsTop }, pressed && styles.pressed]}
        >
          <IconDotsVertical size={20} color={colors.textSecondary} />
        </Pressable>
      )}
    </>
  );
  if (!isRested) {
    return (
      <View onStartShouldSetResponderCapture={noteTouch} style={styles.row}>
        {content}
      </View>
    );
  }
  return (
    <SwipeableRow
      leftActions={leftActions}
      rightActions={rightActions}
      enabled={canSwipe}
      areOffered={onOffer !== undefined}
      style={styles.row}
    >
      {content}
    </SwipeableRow>
  );
}

/** The button itself learns of its press a little later. */
function noteTouch(): boolean {
  delayRest();
  return false;
}

/** What a card's first line leaves free at its right end for the dots; all else has the full width. */
export const DOTS_ROOM = 24;

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    row: { flex: 1, marginBottom: spacing.sm },
    card: {
      // As high as the others beside it.
      flexGrow: 1,
      flexDirection: 'row',
      alignItems: 'center',
      gap: 12,
      minHeight: 80,
      padding: 12,
      borderRadius: borderRadius.lg,
      backgroundColor: colors.surface,
    },
    pressed: { opacity: 0.7 },
    // Below the dots.
    unsent: { alignSelf: 'flex-end' },
    // Beside the card for browsers, which forbid a button within a button.
    more: {
      position: 'absolute',
      top: 0,
      right: 0,
      alignItems: 'center',
      justifyContent: 'center',
      width: 44,
      height: 44,
    },
  }),
);
