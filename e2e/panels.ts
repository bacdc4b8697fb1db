import type { Page } from 'playwright-core';
import { bundleForPage } from './bundleForPage';

type PlacePanels = typeof import('@/features/ledpanel/testing/webBluetooth').placeWebPanels;
type Placed = Parameters<PlacePanels>[0][number];

declare global {
  interface Window {
    placeWebPanels: PlacePanels;
    panels: ReturnType<PlacePanels>;
  }
}

/** Each page of this device has LED panels around it from now on. */
export async function placePanels(page: Page, ...placed: Placed[]): Promise<void> {
  const script = await bundleForPage(
    "import { placeWebPanels } from './src/features/ledpanel/testing/webBluetooth'; globalThis.placeWebPanels = placeWebPanels;",
  );
  const content = `${script}; globalThis.panels = placeWebPanels(${JSON.stringify(placed)});`;
  await page.context().addInitScript({ content });
  await page.reload();
}

/** The first that can be found, from anywhere in the app. */
export async function connectPanel(page: Page, name: string): Promise<void> {
  const press = (button: string | RegExp) =>
    page.getByRole('button', { name: button }).filter({ visible: true }).click();
  // Twice leads back to the settings from wherever the tab was.
  await page.getByTestId('tab-settings').click();
  await page.getByTestId('tab-settings').click();
  await press('LED Panel');
  await press('Scan for Devices');
  await press(new RegExp(`^${name}`));
  await press('OK');
  await page.getByText(`Connected: ${name}`).waitFor();
}

/** Ends when the first panel shows so many shots. */
export async function seeOnPanel(page: Page, shots: number): Promise<void> {
  await page.waitForFunction((count) => {
    const lights = window.panels[0]!.panel.drawn().join('');
    return lights.includes('o') && lights.split('#').length - 1 === count;
  }, shots);
}
