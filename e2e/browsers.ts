import { subscribe } from 'node:diagnostics_channel';
import type { ServerResponse } from 'node:http';
import { after, before } from 'node:test';
import { type Browser, chromium } from 'playwright-core';
import { provideChromium } from '../scripts/chromium';

// Chromium compiles all scripts that a service worker keeps, hundreds a device, unless their server advises against it.
const heedHint = '--enable-blink-features=CacheStorageCodeCacheHint';
subscribe('http.server.request.start', (message) => {
  const { response } = message as { response: ServerResponse };
  response.setHeader('x-CacheStorageCodeCacheHint', 'none');
});

/** Open until the last journey has ended, by what they were given. */
const browsers = new Map<string, Browser>();
after(async () => {
  for (const browser of browsers.values()) await browser.close();
});

let wanted: string[] = [];

/** What the browser has beyond the usual in the journeys of the file that calls this. */
export function giveBrowser(...args: string[]): void {
  before(() => {
    wanted = args;
  });
  after(() => {
    wanted = [];
  });
}

/** The one that is open, unless it was given something else or has crashed. */
export async function openBrowser(): Promise<Browser> {
  const args = [heedHint, ...wanted];
  const open = browsers.get(args.join());
  if (open?.isConnected()) return open;
  const browser = await chromium.launch({ executablePath: provideChromium(), args });
  browsers.set(args.join(), browser);
  return browser;
}
