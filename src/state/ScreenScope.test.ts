/*
 * Checks `ScreenScope` with a probe that records the context version and the clock at each of its
 * renders. The foreground signal is replaced by a local store and the fake time begins at 0, so
 * each expected `now` is the sum of the time passed.
 */
import { createHookRoot } from '@test/support/render-hooks';
import { act, createElement } from 'react';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { type AppContext, AppContextSlot, useApp } from './app-context';
import { ScreenScope } from './ScreenScope';
import { createValueStore } from './stores/value-store';
import { useNow } from './useNow';

const foreground = createValueStore(true);
// `vi.mock` is hoisted above the imports, so `foreground` may only be read inside `subscribe`: the
// store doesn't exist yet when the factory runs.
vi.mock('./background/device-signals', () => ({
  foreground: { subscribe: (listener: () => void) => foreground.subscribe(listener) },
}));

type Draw = { version: number; now: number };

function Probe({ draws }: { draws: Draw[] }) {
  draws.push({ version: useApp().version, now: useNow(1000) });
  return null;
}

beforeEach(() => void vi.useFakeTimers({ now: 0 }));
afterEach(() => void vi.useRealTimers());

test('a covered screen neither reloads nor ticks, and catches up when it returns', () => {
  const draws: Draw[] = [];
  const children = createElement(Probe, { draws });
  const draw = createHookRoot();
  const show = (value: AppContext, isCovered: boolean) =>
    draw(createElement(AppContextSlot, { value }, createElement(ScreenScope, { isCovered, children })));
  const appAt = (version: number) => ({ version }) as AppContext;
  const pass = (ms: number) => act(() => void vi.advanceTimersByTime(ms));

  const seenLast = appAt(1);
  show(appAt(0), false);
  show(seenLast, false);
  pass(1000);
  show(seenLast, true);
  expect(draws.at(-1)).toEqual({ version: 1, now: 1000 });

  draws.length = 0;
  show(appAt(2), true);
  show(appAt(3), true);
  // None of the ticks due in this time may draw. The clock then stands at 1000 + 5500 = 6500.
  pass(5500);
  expect(draws).toEqual([]);

  show(appAt(3), false);
  expect(draws.at(-1)).toEqual({ version: 3, now: 6500 });
  pass(1000);
  expect(draws.at(-1)).toEqual({ version: 3, now: 7500 });

  // The phone sleeps, and its timers with it.
  act(() => foreground.set(false));
  // This moves the clock without firing a timer, so only the foreground signal can bring the new
  // time.
  vi.setSystemTime(60_000);
  act(() => foreground.set(true));
  expect(draws.at(-1)).toEqual({ version: 3, now: 60_000 });
});
