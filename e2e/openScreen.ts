import type { Page } from 'playwright-core';
import { type ScreenRoutes, tabScreens } from '@/shared/routes';

interface Fiber {
  child: Fiber | null;
  sibling: Fiber | null;
  memoizedProps: { navigation?: { navigate?: (name: string, params: object) => void } } | null;
  /** The root's: it names the tree that is on the screen, of the two that React keeps. */
  stateNode: { current: Fiber };
}

/** Where several tabs have a screen, it opens in the first of them. */
const tabs = ['Athletes', 'Home', 'Calendar', 'Settings'] as const;

/** A screen straight from wherever the app is: for those that no button leads to yet. */
export async function openScreen<Name extends keyof ScreenRoutes>(
  page: Page,
  screen: Name,
  params: ScreenRoutes[Name],
): Promise<void> {
  const tab = tabs.find((name) => (tabScreens[name] as readonly string[]).includes(screen));
  await page.evaluate(
    ({ tab, ...target }) => {
      const root = document.getElementById('root') as object as Record<string, Fiber>;
      const container = Object.keys(root).find((key) => key.startsWith('__reactContainer'))!;
      const waiting: (Fiber | null)[] = [root[container]!.stateNode.current];
      while (waiting.length > 0) {
        const fiber = waiting.pop();
        if (!fiber) continue;
        const navigation = fiber.memoizedProps?.navigation;
        if (navigation?.navigate) {
          return navigation.navigate('Main', { screen: tab, params: target });
        }
        waiting.push(fiber.sibling, fiber.child);
      }
      throw new Error('The app shows no screen');
    },
    { tab, screen, params, initial: false },
  );
}
