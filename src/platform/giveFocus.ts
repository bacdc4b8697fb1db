/*
 * Moves the screen reader's focus to the view by an accessibility event.
 */
import { AccessibilityInfo } from 'react-native';
import type { GiveFocus } from './giveFocus.types';

export const giveFocus: GiveFocus = (view) =>
  AccessibilityInfo.sendAccessibilityEvent(view, 'focus');
