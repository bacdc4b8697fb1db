import type { Page } from 'playwright-core';

/** Unlike `waitForFunction`, it waits for what the page answers. */
export async function becomesTrue(page: Page, question: () => Promise<boolean>): Promise<void> {
  while (!(await page.evaluate(question))) await page.waitForTimeout(100);
}
