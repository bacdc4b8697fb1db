import type { Page } from 'playwright-core';
import type { AthletesRoutes } from '@/app/shared/routes';

interface Fiber {
  child: Fiber | null;
  sibling: Fiber | null;
  memoizedProps: { navigation?: { navigate?: (name: string, params: object) => void } } | null;
}

/** A screen of the athletes' tab, straight from wherever the app is: for those that no button leads to yet. */
export async function openScreen<Name extends keyof AthletesRoutes>(
  page: Page,
  screen: Name,
  params: AthletesRoutes[Name],
): Promise<void> {
  await page.evaluate(
    (target) => {
      const root = document.getElementById('root') as object as Record<string, Fiber>;
      const container = Object.keys(root).find((key) => key.startsWith('__reactContainer'))!;
      const waiting: (Fiber | null)[] = [root[container]!];
      while (waiting.length > 0) {
        const fiber = waiting.pop();
        if (!fiber) continue;
        const navigation = fiber.memoizedProps?.navigation;
        if (navigation?.navigate) {
          return navigation.navigate('Main', { screen: 'Athletes', params: target });
        }
        waiting.push(fiber.sibling, fiber.child);
      }
      throw new Error('The app shows no screen');
    },
    { screen, params, initial: false },
  );
}
