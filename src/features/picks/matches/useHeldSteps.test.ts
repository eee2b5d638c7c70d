/*
 * Tests useHeldSteps alone, with fake timers and a component that only hands out what the hook
 * returns. stepsAfter counts the steps that an action causes, including the repeats of the six
 * seconds after it.
 */
import { createHookRoot } from '@test/support/render-hooks';
import { act, createElement } from 'react';
import { expect, onTestFinished, test, vi } from 'vitest';
import { useHeldSteps } from './useHeldSteps';

const step = vi.fn();
let button: ReturnType<typeof useHeldSteps>;

function Stepper({ isDisabled }: { isDisabled: boolean }) {
  button = useHeldSteps(step, isDisabled);
  return null;
}

test('a held button goes on by itself until it is released or disabled', () => {
  vi.useFakeTimers();
  onTestFinished(() => void vi.useRealTimers());
  const draw = createHookRoot();
  const drawStepper = (isDisabled: boolean) => draw(createElement(Stepper, { isDisabled }));
  // The change has its own act, so that the effect has started or stopped the interval before the
  // clock moves.
  function stepsAfter(change: () => void): number {
    step.mockClear();
    act(change);
    act(() => vi.advanceTimersByTime(6000));
    return step.mock.calls.length;
  }

  drawStepper(false);
  // Half a second is a slow tap.
  expect(button.delayLongPress).toBeGreaterThan(500);
  const holdBriefly = () => {
    button.onLongPress();
    button.onPressOut();
  };
  expect(stepsAfter(holdBriefly)).toBe(1);
  // One step at once, then one every 60 ms: 6000 / 60 = 100.
  expect(stepsAfter(() => button.onLongPress())).toBe(101);
  expect(stepsAfter(() => button.onPressOut())).toBe(0);
  // Disabled in the middle of a hold, without a release: enabling the button again mustn't resume
  // the steps.
  act(() => button.onLongPress());
  drawStepper(true);
  drawStepper(false);
  expect(stepsAfter(() => {})).toBe(0);
});
