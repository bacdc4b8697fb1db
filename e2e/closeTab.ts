import type { Page } from 'playwright-core';
import { becomesTrue } from './becomesTrue';

/**
 * As a phone does it that needs the memory: it hides the page, and loads it anew when it is seen again.
 * Something has to be half-written there.
 */
export async function closeTab(page: Page): Promise<void> {
  await page.evaluate(() => window.dispatchEvent(new Event('pagehide')));
  await becomesTrue(
    page,
    () =>
      new Promise((resolve) => {
        const opening = indexedDB.open('kestrova');
        opening.onsuccess = () => {
          const keys = opening.result.transaction('rows').objectStore('rows').getAllKeys();
          keys.onsuccess = () =>
            resolve(keys.result.some((key) => String(key).startsWith('diary_quick_entry_draft_')));
        };
      }),
  );
  await page.reload();
}
