/** React-native-web takes the space bar for buttons alone; elsewhere it scrolls the page. */
const pressedBySpace = '[role=checkbox], [role=radio], [role=switch], [role=tab], [role=option]';

// React-native-web lets few key presses come up to the page, so this listens on their way down.
window.addEventListener(
  'keydown',
  (event) => {
    const { key, target, repeat } = event;
    if (target instanceof HTMLInputElement) {
      if (key === 'Enter') keepFocus(target);
    } else if (key === ' ' && target instanceof HTMLElement && target.matches(pressedBySpace)) {
      event.preventDefault();
      if (!repeat) target.click();
    }
  },
  true,
);

/** After Enter, React-native-web takes the focus from a field of one line, though its form stays open. */
function keepFocus(field: HTMLInputElement): void {
  field.blur = () => {};
  // It does so by a timer that is yet to be set.
  setTimeout(() => setTimeout(() => Reflect.deleteProperty(field, 'blur')));
}
