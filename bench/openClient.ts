import type { Browser, BrowserContextOptions, Page } from 'playwright-core';
import { password } from '../backend/testing/signIn';
import { Device } from '../e2e/device';

/** The client in a browser of its own; ends when all records have arrived. */
export async function openClient(
  browser: Browser,
  baseURL: string,
  email: string,
  options?: BrowserContextOptions,
): Promise<Page> {
  const context = await browser.newContext({ baseURL, locale: 'en-GB', ...options });
  context.setDefaultTimeout(60_000);
  const device = new Device(context);
  await device.openApp();
  await device.skipIntroduction();
  await device.signIn({ email, password });
  return device.page;
}
