import { type ReactNode, useEffect, useState } from 'react';
import { type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native';
import ReanimatedSwipeable from 'react-native-gesture-handler/ReanimatedSwipeable';
import { borderRadius } from '@/ui/theme/tokens';
import { cancelPress, SWIPEABLE_ROW } from './browserTouches';
import { type SwipeableActions, useSwipeableActions } from './useSwipeableActions';

interface Props extends SwipeableActions {
  /** The place that the row takes in its list. */
  style?: StyleProp<ViewStyle>;
  /** A card with corners of `borderRadius.lg`. */
  children: ReactNode;
}

/** A list row that shows buttons when it is dragged sideways. */
export function SwipeableRow({ style, children, ...actions }: Props) {
  const { swipeableRef, closeSwipeable, swipeableProps, renderLeftActions, renderRightActions } =
    useSwipeableActions(actions);
  const [isOpen, setIsOpen] = useState(false);

  // Once it can't be dragged, an open row would stay open.
  const isStuck = isOpen && !swipeableProps.enabled;
  useEffect(() => {
    if (isStuck) closeSwipeable();
  }, [isStuck, closeSwipeable]);

  return (
    <View testID={SWIPEABLE_ROW} style={[styles.row, style]}>
      <ReanimatedSwipeable
        ref={swipeableRef}
        {...swipeableProps}
        renderLeftActions={renderLeftActions}
        renderRightActions={renderRightActions}
        onSwipeableOpenStartDrag={cancelPress}
        onSwipeableCloseStartDrag={cancelPress}
        onSwipeableWillOpen={() => setIsOpen(true)}
        onSwipeableWillClose={() => setIsOpen(false)}
      >
        <View style={isOpen && styles.closesOnly}>{children}</View>
      </ReanimatedSwipeable>
    </View>
  );
}

const styles = StyleSheet.create({
  row: { borderRadius: borderRadius.lg, overflow: 'hidden' },
  // A tap on an open row closes it and does nothing else.
  closesOnly: { pointerEvents: 'none' },
});
