import type { Page } from 'playwright-core';

/** Unlike `waitForFunction`, it waits for what the page answers. */
export async function becomesTrue(page: Page, question: () => Promise<boolean>): Promise<void> {
  const end = Date.now() + 30_000;
  while (!(await page.evaluate(question))) {
    if (Date.now() > end) throw new Error(`It never became true: ${question}`);
    await page.waitForTimeout(100);
  }
}
