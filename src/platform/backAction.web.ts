import type { BackHandler, OnBackAction } from './backAction.types';

const handlers: BackHandler[] = [];

function goBackOnEscape(event: KeyboardEvent) {
  if (event.key !== 'Escape' || event.isComposing) return;
  // A held key repeats; one press goes back one step.
  const isHandled = event.repeat || handlers.findLast((handler) => handler());
  // Otherwise the browser closes an open dialog by itself.
  if (isHandled) event.preventDefault();
}

/** Escape. */
export const onBackAction: OnBackAction = (handler) => {
  // Text fields keep their key presses to themselves, so this listens on the way down to them.
  if (handlers.length === 0) window.addEventListener('keydown', goBackOnEscape, true);
  handlers.push(handler);
  return () => {
    handlers.splice(handlers.lastIndexOf(handler), 1);
    if (handlers.length === 0) window.removeEventListener('keydown', goBackOnEscape, true);
  };
};
