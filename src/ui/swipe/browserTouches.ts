import { type FocusEvent, Platform } from 'react-native';

/** Marks a swipeable row in a browser's page. */
export const SWIPEABLE_ROW = 'swipeable-row';

if (Platform.OS === 'web') {
  // The gesture library takes every touch on a row, so that a list can't be scrolled by its rows.
  // It writes that into the elements; only an "important" rule is stronger. And the row cuts off
  // what lies outside of it: the line around the element that the keyboard is at.
  const rules = document.createElement('style');
  rules.textContent = `
    [data-testid="${SWIPEABLE_ROW}"] * { touch-action: pan-y !important; outline-offset: -3px }`;
  document.head.append(rules);
}

/** A browser focuses what a mouse or a finger pressed too, and again when a dialog closes. */
export function isByKeyboard({ currentTarget }: FocusEvent): boolean {
  const element = currentTarget as unknown as Partial<HTMLElement>;
  return element.matches?.(':focus-visible') ?? true;
}

/**
 * Called when a drag begins. On Android it takes the touch away from the button that it began on;
 * in a browser that button would stay pressed meanwhile and act at the end.
 */
export function cancelPress(): void {
  if (Platform.OS !== 'web') return;
  // What react-native-web takes for the end of a press, by touch too.
  document.dispatchEvent(new MouseEvent('dragstart'));

  const drag = new AbortController();
  const whileDragged = { capture: true, signal: drag.signal };
  window.addEventListener('click', (event) => event.stopPropagation(), whileDragged);
  for (const end of ['pointerup', 'pointercancel']) {
    // The click comes right after it.
    window.addEventListener(end, () => setTimeout(() => drag.abort()), whileDragged);
  }
}
