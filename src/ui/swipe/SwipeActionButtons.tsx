import { StyleSheet } from 'react-native';
import type { SwipeableMethods } from 'react-native-gesture-handler/ReanimatedSwipeable';
import Animated, { interpolate, type SharedValue, useAnimatedStyle } from 'react-native-reanimated';
import { Pressable } from '@/ui/components/Pressable';
import { haptics } from '@/ui/haptics';
import { makeStyles } from '@/ui/theme/makeStyles';
import { typography } from '@/ui/theme/tokens';
import { isByKeyboard } from './browserTouches';
import { SWIPE_ACTION_WIDTH, type SwipeAction } from './swipeActions';

export type SwipeSide = 'left' | 'right';

interface Props {
  side: SwipeSide;
  actions: SwipeAction[];
  /** On the row too. */
  areOffered: boolean;
  /** How far the row has moved; below 0 to the left. */
  offset: SharedValue<number>;
  row: SwipeableMethods;
}

/** The buttons behind one side of a row; their captions grow as the row opens. */
export function SwipeActionButtons({ side, actions, areOffered, offset, row }: Props) {
  const styles = useStyles();
  const fullWidth = actions.reduce((sum, { width = SWIPE_ACTION_WIDTH }) => sum + width, 0);
  const openOffset = side === 'left' ? fullWidth : -fullWidth;

  const growing = useAnimatedStyle(() => ({
    transform: [{ scale: interpolate(offset.value / openOffset, [0, 1], [0, 1], 'clamp') }],
  }));
  // Else their colours would shine through at the corners of a closed row.
  const hiddenWhileClosed = useAnimatedStyle(() => ({
    opacity: offset.value / openOffset > 0 ? 1 : 0,
  }));

  const open = side === 'left' ? row.openLeft : row.openRight;
  const press = (action: SwipeAction) => {
    if (action.haptic) haptics[action.haptic]();
    row.close();
    action.onPress();
  };

  return (
    <Animated.View aria-hidden={areOffered} style={[styles.side, hiddenWhileClosed]}>
      {actions.map((action) => (
        <Pressable
          key={action.key}
          role="button"
          tabIndex={areOffered ? -1 : 0}
          aria-label={action.accessibilityLabel ?? action.label}
          onPress={() => press(action)}
          // A keyboard reaches the buttons of a closed row too.
          onFocus={(event) => {
            if (isByKeyboard(event)) open();
          }}
          onBlur={row.close}
          style={[
            styles.button,
            {
              width: action.width ?? SWIPE_ACTION_WIDTH,
              backgroundColor: action.backgroundColor,
            },
          ]}
        >
          <Animated.Text
            numberOfLines={2}
            style={[
              styles.caption,
              side === 'left' ? styles.captionLeft : styles.captionRight,
              action.textColor ? { color: action.textColor } : null,
              growing,
            ]}
          >
            {action.label}
          </Animated.Text>
        </Pressable>
      ))}
    </Animated.View>
  );
}

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    side: { flexDirection: 'row' },
    button: { alignItems: 'center', justifyContent: 'center', paddingHorizontal: 2 },
    caption: {
      ...typography.caption,
      fontWeight: typography.weights.semibold,
      textAlign: 'center',
    },
    captionLeft: { color: colors.textDark },
    captionRight: { color: colors.text },
  }),
);
