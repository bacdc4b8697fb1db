import { bundleForPage } from './bundleForPage';
import type { Device } from './device';

type PlacePanels = typeof import('@/features/ledpanel/testing/webBluetooth').placeWebPanels;
type Placed = Parameters<PlacePanels>[0][number];

declare global {
  interface Window {
    placeWebPanels: PlacePanels;
    panels: ReturnType<PlacePanels>;
  }
}

/** Each page of the device has LED panels around it from now on. */
export async function placePanels(device: Device, ...placed: Placed[]): Promise<void> {
  const script = await bundleForPage(
    "import { placeWebPanels } from './src/features/ledpanel/testing/webBluetooth'; globalThis.placeWebPanels = placeWebPanels;",
  );
  const content = `${script}; globalThis.panels = placeWebPanels(${JSON.stringify(placed)});`;
  await device.context.addInitScript({ content });
  await device.page.reload();
}

/** Ends when the first panel shows so many shots. */
export async function seeOnPanel(device: Device, shots: number): Promise<void> {
  await device.page.waitForFunction((count) => {
    const lights = window.panels[0]!.panel.drawn().join('');
    return lights.includes('o') && lights.split('#').length - 1 === count;
  }, shots);
}
