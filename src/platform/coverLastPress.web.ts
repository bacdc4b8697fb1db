import type { CoverLastPress, HoldsBackPress, IsHeldBack } from './coverLastPress.types';
import { BOUNCE, DOUBLE_TAP } from './pressRules';

let lastPress = { x: 0, y: 0, time: Number.NEGATIVE_INFINITY };

window.addEventListener(
  'pointerdown',
  ({ clientX, clientY, timeStamp }) => {
    lastPress = { x: clientX, y: clientY, time: timeStamp };
  },
  true,
);

// The keyboard's clicks have no detail, and a field's second click selects a word.
window.addEventListener(
  'click',
  ({ target, detail }) => {
    const isButton = target instanceof Element && target.closest('[role], [tabindex="0"], button');
    if (detail > 0 && isButton && !target.closest('input, textarea')) cover(BOUNCE);
  },
  true,
);

// What goes is still there when its end is told.
export const coverLastPress: CoverLastPress = () => queueMicrotask(() => cover(DOUBLE_TAP));

function cover({ ms, reach }: typeof DOUBLE_TAP): void {
  const { x, y, time } = lastPress;
  const rest = time + ms - performance.now();
  if (rest <= 0) return;
  const shield = document.createElement('div');
  Object.assign(shield.style, {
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
  shield.addEventListener('mousedown', (event) => event.preventDefault());
  // Above an open dialog lies only what is inside it.
  const dialogs = document.querySelectorAll('dialog[open]');
  (dialogs[dialogs.length - 1] ?? document.body).append(shield);
  setTimeout(() => shield.remove(), rest);
}

/** The shields lie above everything here. */
export const holdsBackPress: HoldsBackPress = undefined;
export const isHeldBack: IsHeldBack = () => false;
