import type { CoverLastPress, HoldsBackPress } from './coverLastPress.types';
import {
  BOUNCE,
  DOUBLE_TAP,
  getLastPress,
  isHeldBack,
  noteCover,
  notePress,
} from './heldBackPresses';

window.addEventListener(
  'pointerdown',
  ({ clientX, clientY, timeStamp }) => notePress({ x: clientX, y: clientY, time: timeStamp }),
  true,
);

window.addEventListener(
  'click',
  (event) => {
    const { target, detail } = event;
    const isButton = target instanceof Element && target.closest('[role], [tabindex="0"], button');
    // The keyboard's clicks have no detail, and a field's second click selects a word.
    if (detail === 0 || !isButton || target.closest('input, textarea')) return;
    if (isHeldBack()) {
      event.preventDefault();
      event.stopImmediatePropagation();
    } else shield(BOUNCE);
  },
  true,
);

export const coverLastPress: CoverLastPress = () => {
  noteCover();
  // What goes is still there when its end is told.
  queueMicrotask(() => shield(DOUBLE_TAP));
};

/** Nothing below it feels the finger, not even for a moment. */
function shield({ ms, reach }: typeof DOUBLE_TAP): void {
  const { x, y, time } = getLastPress();
  const rest = time + ms - performance.now();
  if (rest <= 0) return;
  const element = document.createElement('div');
  Object.assign(element.style, {
    position: 'fixed',
    left: `${x - reach}px`,
    top: `${y - reach}px`,
    width: `${2 * reach}px`,
    height: `${2 * reach}px`,
    zIndex: '1',
    // The mouse still lies on its button.
    cursor: 'pointer',
  });
  // A field that has just taken the focus keeps it.
  element.addEventListener('mousedown', (event) => event.preventDefault());
  // Above an open dialog lies only what is inside it.
  const dialogs = document.querySelectorAll('dialog[open]');
  (dialogs[dialogs.length - 1] ?? document.body).append(element);
  setTimeout(() => element.remove(), rest);
}

export const holdsBackPress: HoldsBackPress = undefined;
