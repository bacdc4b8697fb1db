import { type ReactNode, useEffect, useState } from 'react';
import { type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native';
import ReanimatedSwipeable from 'react-native-gesture-handler/ReanimatedSwipeable';
import { cancelPress, SWIPEABLE_ROW } from './browserTouches';
import { swipeableRowStyle } from './swipeActions';
import { type SwipeableActions, useSwipeableActions } from './useSwipeableActions';

export interface SwipeableRowProps extends SwipeableActions {
  /** The place that the row takes in its list. */
  style?: StyleProp<ViewStyle>;
  /** A card with corners of `borderRadius.lg`. */
  children: ReactNode;
}

/** A list row that shows buttons when it is dragged sideways. */
export function DraggableRow({ style, children, ...actions }: SwipeableRowProps) {
  const { swipeableRef, closeSwipeable, swipeableProps, renderLeftActions, renderRightActions } =
    useSwipeableActions(actions);
  const [isOpen, setIsOpen] = useState(false);

  // Once it can't be dragged, an open row would stay open.
  const isStuck = isOpen && !swipeableProps.enabled;
  useEffect(() => {
    if (isStuck) closeSwipeable();
  }, [isStuck, closeSwipeable]);

  return (
    <View testID={SWIPEABLE_ROW} style={[swipeableRowStyle, style]}>
      <ReanimatedSwipeable
        ref={swipeableRef}
        {...swipeableProps}
        containerStyle={styles.whole}
        childrenContainerStyle={styles.whole}
        renderLeftActions={renderLeftActions}
        renderRightActions={renderRightActions}
        onSwipeableOpenStartDrag={cancelPress}
        onSwipeableCloseStartDrag={cancelPress}
        onSwipeableWillOpen={() => setIsOpen(true)}
        onSwipeableWillClose={() => setIsOpen(false)}
      >
        <View style={[styles.whole, isOpen && styles.closesOnly]}>{children}</View>
      </ReanimatedSwipeable>
    </View>
  );
}

const styles = StyleSheet.create({
  whole: { flexGrow: 1 },
  // A tap on an open row closes it and does nothing else.
  closesOnly: { pointerEvents: 'none' },
});
