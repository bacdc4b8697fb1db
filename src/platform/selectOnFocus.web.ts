import type { SyntheticEvent } from 'react';
import type { SelectOnFocus } from './selectOnFocus.types';

type FieldEvent = SyntheticEvent<HTMLInputElement>;

let isPressGivingFocus = false;

/**
 * `selectTextOnFocus` selects a moment later here: whoever typed at once had the first digit selected, and
 * replaced by the second.
 */
export const selectOnFocus: SelectOnFocus = (onFocus) =>
  ({
    onFocus: ({ currentTarget }: FieldEvent) => {
      currentTarget.select();
      onFocus?.();
    },
    // After the focus, a press brings the cursor to where it fell.
    onMouseDown: ({ currentTarget }: FieldEvent) => {
      isPressGivingFocus = document.activeElement !== currentTarget;
    },
    onClick: ({ currentTarget }: FieldEvent) => {
      if (isPressGivingFocus) currentTarget.select();
      isPressGivingFocus = false;
    },
  }) as object;
