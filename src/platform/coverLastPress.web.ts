import type { CoverLastPress } from './coverLastPress.types';

/** Longer than anyone takes for the second half of a double tap. */
const DOUBLE_TAP_MS = 400;

/** How far from each other two taps of a gloved finger land, in pixels. */
const REACH = 40;

let lastPress = { x: 0, y: 0, time: -DOUBLE_TAP_MS };

window.addEventListener(
  'pointerdown',
  ({ clientX, clientY, timeStamp }) => {
    lastPress = { x: clientX, y: clientY, time: timeStamp };
  },
  true,
);

// What goes is still there when its end is told.
export const coverLastPress: CoverLastPress = () => queueMicrotask(cover);

function cover(): void {
  const { x, y, time } = lastPress;
  const rest = time + DOUBLE_TAP_MS - performance.now();
  if (rest <= 0) return;
  const shield = document.createElement('div');
  Object.assign(shield.style, {
    position: 'fixed',
    left: `${x - REACH}px`,
    top: `${y - REACH}px`,
    width: `${2 * REACH}px`,
    height: `${2 * REACH}px`,
    zIndex: '1',
  });
  // A field that has just taken the focus keeps it.
  shield.addEventListener('mousedown', (event) => event.preventDefault());
  // Above an open dialog lies only what is inside it.
  const dialogs = document.querySelectorAll('dialog[open]');
  (dialogs[dialogs.length - 1] ?? document.body).append(shield);
  setTimeout(() => shield.remove(), rest);
}

/** Not a button: a shot may fall on a target in the very moment that it appears, and must count. */
function isForFingers(element: Element | null): boolean {
  if (!element) return false;
  return getComputedStyle(element).touchAction === 'none' || isForFingers(element.parentElement);
}
