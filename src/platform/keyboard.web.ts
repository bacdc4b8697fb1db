/** React-native-web takes the space bar for buttons alone; elsewhere it scrolls the page. */
const pressedBySpace = '[role=checkbox], [role=radio], [role=switch], [role=tab], [role=option]';

const bars = '[role=toolbar]';
const groups = `[role=tablist], [role=radiogroup], ${bars}`;
const steps: Record<string, number> = { ArrowLeft: -1, ArrowUp: -1, ArrowRight: 1, ArrowDown: 1 };

let focusedBefore: Element | null = null;

// React-native-web lets few key presses come up to the page, so this listens on their way down.
window.addEventListener(
  'keydown',
  (event) => {
    const { key, target, repeat } = event;
    focusedBefore = document.activeElement;
    if (target instanceof HTMLInputElement) {
      if (key === 'Enter') keepFocus(target);
    } else if (key === ' ' && target instanceof HTMLElement && target.matches(pressedBySpace)) {
      event.preventDefault();
      if (!repeat) target.click();
    } else if (target instanceof HTMLElement && key === 'Tab') {
      leaveBar(target, event.shiftKey);
    } else if (target instanceof HTMLElement && stepFrom(target, key)) {
      event.preventDefault();
    }
  },
  true,
);

/**
 * The browser is content when it sees a part of what the keys came to, as of a chip at the edge of its row. Arrows that
 * leave the focus where it is scroll the page, also away from it.
 */
window.addEventListener('keyup', ({ key }) => {
  if (key !== 'Tab' && !steps[key]) return;
  const { activeElement } = document;
  if (activeElement !== focusedBefore && activeElement?.matches('[role]')) {
    activeElement.scrollIntoView({ block: 'nearest', inline: 'nearest' });
  }
});

/** Screen readers tell their users to go through tabs and choices by arrows. False outside of them. */
function stepFrom(element: HTMLElement, key: string): boolean {
  const role = element.getAttribute('role');
  // Up and down scroll the page below its tabs.
  const step = role === 'tab' && /Up|Down/.test(key) ? undefined : steps[key];
  const group = step && element.closest(groups);
  if (!group || !(role === 'tab' || role === 'radio' || group.matches(bars))) return false;
  const all = [...group.querySelectorAll<HTMLElement>(`[role=${role}]`)];
  all.at((all.indexOf(element) + step) % all.length)?.focus();
  return true;
}

/** The browser goes on from its end: a long one is a single stop. */
function leaveBar(element: HTMLElement, isBackwards: boolean): void {
  const buttons = element.closest(bars)?.querySelectorAll<HTMLElement>('[role=button]');
  buttons?.[isBackwards ? 0 : buttons.length - 1]?.focus({ preventScroll: true });
}

/** After Enter, React-native-web takes the focus from a field of one line, though its form stays open. */
function keepFocus(field: HTMLInputElement): void {
  field.blur = () => {};
  // It does so by a timer that is yet to be set.
  setTimeout(() => setTimeout(() => Reflect.deleteProperty(field, 'blur')));
}
