import { act, fireEvent, screen, waitFor, within } from '@testing-library/react-native';
import { DeviceEventEmitter } from 'react-native';

type Element = ReturnType<typeof screen.getByTestId>;

declare global {
  var _setGestureStateSync: (handlerTag: number, state: number) => void;
}
globalThis._setGestureStateSync = () => {};

/** Ends what never comes. */
const soon = { timeout: 20_000 };

/** Each is a window of its own, above all that was there before. */
const openModals = () =>
  screen.container.queryAll(({ type, props }) => type === 'Modal' && props.visible);

function topWindow() {
  const modal = openModals().at(-1);
  return modal ? within(modal) : screen;
}

const isReachable = (element: Element | null): boolean =>
  !element || (element.props.pointerEvents !== 'none' && isReachable(element.parent));

const textOf = (element: Element | string): string =>
  typeof element === 'string' ? element : element.children.map(textOf).join(' ');

/** Of several the one on top, which comes last. */
function last(what: string, find: () => Element[]): Promise<Element> {
  return waitFor(() => {
    const found = find().filter(isReachable).at(-1);
    if (found) return found;
    throw new Error(`No ${what} on: ${textOf(openModals().at(-1) ?? screen.container)}`);
  }, soon);
}

const beginsWith = (name: string) => new RegExp(`^${name.replace('+', '\\+')}`);

/** By the beginning of what a screen reader calls it. */
export async function press(name: string): Promise<void> {
  const roles = ['button', 'tab', 'radio', 'checkbox', 'switch'] as const;
  const target = await last(`"${name}" to press`, () =>
    roles.flatMap((role) => topWindow().queryAllByRole(role, { name: beginsWith(name) })),
  );
  await fireEvent.press(target);
}

export async function write(label: string, text: string): Promise<void> {
  const field = await last(`field "${label}"`, () =>
    topWindow().queryAllByLabelText(beginsWith(label)),
  );
  await fireEvent.changeText(field, text);
}

export async function see(text: string | RegExp): Promise<void> {
  await last(`"${text}"`, () => topWindow().queryAllByText(text));
}

export const openTab = (name: 'home' | 'athletes' | 'calendar' | 'settings') =>
  fireEvent.press(screen.getByTestId(`tab-${name}`));

/** Android's key: an open modal gets it alone. */
export async function goBack(): Promise<void> {
  const modal = openModals().at(-1);
  if (modal) await fireEvent(modal, 'requestClose');
  else await act(async () => DeviceEventEmitter.emit('hardwareBackPress'));
}

/** Nothing has a size here; what waits for its own gets this one. */
export async function layOut(): Promise<void> {
  const layout = { x: 0, y: 0, width: 390, height: 390 };
  const waiting = screen.container.queryAll(({ props }) => typeof props.onLayout === 'function');
  for (const view of waiting) {
    await fireEvent(view, 'layout', { persist() {}, nativeEvent: { layout } });
  }
}

/** One finger on the recorder's target, as Android's gesture library reports it. */
async function tapTarget(x: number, y: number): Promise<void> {
  let detector = screen.getByTestId('recorder-target');
  while (!detector.props.handlerTags) detector = detector.parent!;
  const [handlerTag] = detector.props.handlerTags;
  const finger = { id: 0, x, y, absoluteX: x, absoluteY: y };
  for (const eventType of [1, 3]) {
    const touches = { numberOfTouches: 1, allTouches: [finger], changedTouches: [finger] };
    const nativeEvent = { handlerTag, eventType, state: 2, ...touches };
    await act(async () => detector.props.onGestureHandlerTouchEvent({ nativeEvent }));
  }
}

/** Two shots on the recorder that opens, and back to where it was opened. */
export async function shootTwice(): Promise<void> {
  await screen.findByTestId('recorder-back', {}, soon);
  await layOut();
  await tapTarget(150, 150);
  // A second tap right after one is a bounce.
  await new Promise((resolve) => setTimeout(resolve, 600));
  await tapTarget(200, 210);
  await screen.findByLabelText(/^Shot 2\. /, {}, soon);
  await goBack();
  await waitFor(() => expect(screen.queryByTestId('recorder-back')).toBeNull(), soon);
}
