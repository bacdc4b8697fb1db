/*
 * Focuses the view's DOM element, without scrolling the page to it.
 */
import type { GiveFocus } from './giveFocus.types';

export const giveFocus: GiveFocus = (view) =>
  (view as object as HTMLElement).focus({ preventScroll: true });
