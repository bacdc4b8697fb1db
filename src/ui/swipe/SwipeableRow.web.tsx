import { useEffect, useState } from 'react';
import { View } from 'react-native';
import { logger } from '@/shared/logger';
import { SWIPEABLE_ROW } from './browserTouches';
import type { DraggableRow, SwipeableRowProps } from './DraggableRow';
import { swipeableRowStyle } from './swipeActions';

let Row: typeof DraggableRow | undefined;

async function loadRow(): Promise<void> {
  if (Row) return;
  ({ DraggableRow: Row } = await import('./DraggableRow'));
}

const row = `[data-testid="${SWIPEABLE_ROW}"]`;

/** A row that is being pressed, or that the keyboard is at, must not be built anew. */
async function pressEnds(): Promise<void> {
  while (document.querySelector(`${row}:active, ${row} :focus-visible`)) {
    await new Promise((resolve) => setTimeout(resolve, 100));
  }
}

/**
 * A list row that can be dragged soon after it is seen: the library for that is a third of all that the start
 * would load, and the home screen has such rows.
 */
export function SwipeableRow(props: SwipeableRowProps) {
  const [canBeDragged, setCanBeDragged] = useState(Row !== undefined);
  useEffect(() => {
    if (canBeDragged) return;
    let isGone = false;
    loadRow()
      .then(pressEnds)
      .then(
        () => isGone || setCanBeDragged(true),
        // All that it offers can be reached without a drag.
        (error) => logger.warn('[Swipe] Rows cannot be dragged:', error),
      );
    return () => {
      isGone = true;
    };
  }, [canBeDragged]);
  if (Row && canBeDragged) return <Row {...props} />;
  return (
    <View testID={SWIPEABLE_ROW} style={[swipeableRowStyle, props.style]}>
      {props.children}
    </View>
  );
}
