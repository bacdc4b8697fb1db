import type { BackHandler, OnBackAction } from './backAction.types';

const handlers: BackHandler[] = [];

const goBackOneStep = () => handlers.findLast((handler) => handler()) !== undefined;

function goBackOnEscape(event: KeyboardEvent) {
  if (event.key !== 'Escape' || event.isComposing) return;
  // A held key repeats; one press goes back one step.
  const isHandled = event.repeat || goBackOneStep();
  // Otherwise the browser closes an open dialog by itself.
  if (isHandled) event.preventDefault();
}

/** Else the screen would go back below a dialog that stays. Older browsers don't tell in time. */
function goBackOnBackButton(event: NavigateEvent) {
  const isBack =
    event.navigationType === 'traverse' &&
    event.userInitiated &&
    event.destination.index < (navigation.currentEntry?.index ?? 0);
  if (isBack && goBackOneStep()) event.preventDefault();
}

/** Escape, and the browser's own way back. */
export const onBackAction: OnBackAction = (handler) => {
  const browserHistory = 'navigation' in window ? navigation : undefined;
  // Text fields keep their key presses to themselves, so this listens on the way down to them.
  if (handlers.length === 0) {
    window.addEventListener('keydown', goBackOnEscape, true);
    browserHistory?.addEventListener('navigate', goBackOnBackButton);
  }
  handlers.push(handler);
  return () => {
    handlers.splice(handlers.lastIndexOf(handler), 1);
    if (handlers.length > 0) return;
    window.removeEventListener('keydown', goBackOnEscape, true);
    browserHistory?.removeEventListener('navigate', goBackOnBackButton);
  };
};
