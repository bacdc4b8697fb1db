import { AppRegistry } from 'react-native';
import type { ExternalDisplay } from './externalDisplay.types';

interface ScreenPlace {
  availLeft: number;
  availTop: number;
  availWidth: number;
  availHeight: number;
}

/** Not all browsers have it, and TypeScript doesn't know it yet. */
interface ManyScreens {
  screen: { isExtended?: boolean };
  getScreenDetails?: () => Promise<{ screens: ScreenPlace[]; currentScreen: ScreenPlace }>;
}
const here = window as object as ManyScreens;

let shown: { page: Window; root: { unmount(): void } } | null = null;

function close(): void {
  if (!shown) return;
  const { page, root } = shown;
  shown = null;
  // React takes no root away while it draws, which is when a screen ends.
  setTimeout(() => root.unmount());
  page.close();
}
window.addEventListener('pagehide', close);

/** Stays on this display when the user doesn't let the page see the others; it can be dragged there. */
async function moveToOtherDisplay(page: Window): Promise<void> {
  const details = await here.getScreenDetails?.();
  const other = details?.screens.find((screen) => screen !== details.currentScreen);
  if (!other) return;
  page.moveTo(other.availLeft, other.availTop);
  page.resizeTo(other.availWidth, other.availHeight);
}

/** A second window, drawn by this page: both have one store. */
export const externalDisplay: ExternalDisplay = {
  isConnected: async () => here.screen.isExtended ?? false,
  show: async (name) => {
    close();
    // Chromium never tells the sizes of what is new on this page if a window opens before it has measured them.
    await new Promise((resolve) => requestAnimationFrame(() => setTimeout(resolve)));
    const page = window.open('', name, 'popup,width=960,height=540');
    // Browsers may forbid it.
    if (!page) return;
    page.document.title = document.title;
    const place = page.document.createElement('div');
    Object.assign(place.style, { position: 'fixed', inset: '0', display: 'flex' });
    page.document.body.replaceChildren(place);
    const run = AppRegistry.runApplication as unknown as (
      name: string,
      parameters: { rootTag: HTMLElement },
    ) => { unmount(): void };
    shown = { page, root: run(name, { rootTag: place }) };
    await moveToOtherDisplay(page).catch(() => {});
  },
  hide: async () => close(),
};
