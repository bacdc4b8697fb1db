import { useRef } from 'react';
import type {
  SwipeableMethods,
  SwipeableProps,
} from 'react-native-gesture-handler/ReanimatedSwipeable';
import { SwipeActionButtons, type SwipeSide } from './SwipeActionButtons';
import type { SwipeAction } from './swipeActions';

export interface SwipeableActions {
  /** Seen when the row is dragged to the right; by custom those that edit. */
  leftActions?: SwipeAction[];
  /** Seen when the row is dragged to the left; by custom those that delete. */
  rightActions?: SwipeAction[];
  enabled?: boolean;
  /** The row has buttons for the same: keys and screen readers pass by those behind it. */
  areOffered?: boolean;
}

/** What the gesture library's swipeable needs to show a row's actions. */
export function useSwipeableActions({
  leftActions = [],
  rightActions = [],
  enabled = true,
  areOffered = false,
}: SwipeableActions) {
  const swipeableRef = useRef<SwipeableMethods>(null);
  return {
    swipeableRef,
    closeSwipeable: () => swipeableRef.current?.close(),
    swipeableProps: {
      leftThreshold: 40,
      rightThreshold: 40,
      friction: 2,
      overshootLeft: false,
      overshootRight: false,
      enabled,
    },
    renderLeftActions: rendererFor('left', leftActions, areOffered),
    renderRightActions: rendererFor('right', rightActions, areOffered),
  };
}

function rendererFor(
  side: SwipeSide,
  actions: SwipeAction[],
  areOffered: boolean,
): SwipeableProps['renderLeftActions'] | undefined {
  if (actions.length === 0) return undefined;
  return (_progress, offset, row) => (
    <SwipeActionButtons {...{ side, actions, areOffered, offset, row }} />
  );
}
