import type { ViewStyle } from 'react-native';
import { borderRadius, type Palette, successFill } from '@/ui/theme/tokens';

/** One button beside a row. */
export interface SwipeAction {
  /** Unique on its side of the row. */
  key: string;
  label: string;
  onPress: () => void;
  backgroundColor: string;
  textColor?: string;
  haptic?: 'light' | 'medium' | 'warning';
  width?: number;
  /** Names the record too; the label where there is none. */
  accessibilityLabel?: string;
}

export const SWIPE_ACTION_WIDTH = 80;

export const swipeableRowStyle: ViewStyle = { borderRadius: borderRadius.lg, overflow: 'hidden' };

export function createDeleteAction(
  colors: Palette,
  label: string,
  onPress: () => void,
  accessibilityLabel?: string,
): SwipeAction {
  return {
    key: 'delete',
    label,
    onPress,
    backgroundColor: colors.error,
    textColor: colors.background,
    haptic: 'warning',
    accessibilityLabel,
  };
}

/** Takes something out of a list without deleting it. */
export function createRemoveAction(...args: Parameters<typeof createDeleteAction>): SwipeAction {
  return { ...createDeleteAction(...args), key: 'remove' };
}

export function createEditAction(
  colors: Palette,
  label: string,
  onPress: () => void,
  accessibilityLabel?: string,
): SwipeAction {
  return {
    key: 'edit',
    label,
    onPress,
    backgroundColor: colors.primary,
    textColor: colors.textDark,
    haptic: 'light',
    accessibilityLabel,
  };
}

export function createEditBibAction(
  colors: Palette,
  label: string,
  onPress: () => void,
): SwipeAction {
  return { ...createEditAction(colors, label, onPress), key: 'edit-bib' };
}

export function createStartTimeAction(
  colors: Palette,
  label: string,
  onPress: () => void,
): SwipeAction {
  return {
    key: 'start-time',
    label,
    onPress,
    backgroundColor: colors.surfaceLight,
    textColor: colors.text,
    haptic: 'light',
    width: 88,
  };
}

export function createFinishTimeAction(
  colors: Palette,
  label: string,
  onPress: () => void,
): SwipeAction {
  return { ...createEditAction(colors, label, onPress), key: 'finish-time', width: 88 };
}

/** Says and shows what a press makes of the entry, not what it is. */
export function createToggleFinishedAction(
  colors: Palette,
  isFinished: boolean,
  labels: { finished: string; unfinished: string },
  onPress: () => void,
): SwipeAction {
  return {
    key: 'toggle-finished',
    label: isFinished ? labels.unfinished : labels.finished,
    onPress,
    backgroundColor: isFinished ? colors.warning : successFill,
    textColor: colors.textDark,
    haptic: 'medium',
    width: 100,
  };
}

export function createCustomAction(
  action: Omit<SwipeAction, 'key'> & { key?: string },
): SwipeAction {
  return { ...action, key: action.key ?? 'custom' };
}
