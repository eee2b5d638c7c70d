import type { JSHandle, Page } from 'playwright-core';
import type { AppContext } from '@/state';

type Fiber = { return: Fiber | null; memoizedProps?: { value?: AppContext } };

/** The running app's context, read off React's tree above the dock. Its services and actions stay valid. */
export async function appOf(page: Page): Promise<JSHandle<AppContext>> {
  const dock = page.locator('[role=tablist]').last();
  await dock.waitFor({ state: 'attached' });
  return dock.evaluateHandle((element) => {
    const [, found] = Object.entries(element).find(([key]) => key.startsWith('__reactFiber$')) ?? [];
    for (let fiber: Fiber | null = found; fiber; fiber = fiber.return) {
      const value = fiber.memoizedProps?.value;
      if (value?.playChannel) return value;
    }
    throw new Error('No app context above the dock');
  });
}
