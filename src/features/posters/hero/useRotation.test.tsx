/*
 * Runs the rotation hook on fake timers and reads what its latest render returned. The fake clock
 * has to be in place before the first draw, because mounting already starts a timer.
 */
import { createHookRoot } from '@test/support/render-hooks';
import { act } from 'react';
import { expect, onTestFinished, test, vi } from 'vitest';
import { type Rotation, type RotationInput, useRotation } from './useRotation';

const TICK_MS = 100;
let hero: Rotation;

function Probe(input: Partial<RotationInput>) {
  hero = useRotation({ count: 3, isHeld: false, isMotionReduced: false, ...input });
  return null;
}

/**
 * The returned function replaces the whole input: what was passed to `start` is not carried over.
 */
function start(input: Partial<RotationInput> = {}) {
  vi.useFakeTimers();
  onTestFinished(() => void vi.useRealTimers());
  const draw = createHookRoot();
  draw(<Probe {...input} />);
  return (changed: Partial<RotationInput>) => draw(<Probe {...changed} />);
}

/**
 * Each tick gets its own `act`, so that effects can start the next timer before the clock moves
 * on. A single long jump would miss timers that begin on the way.
 */
function wait(ms: number): void {
  for (let left = ms; left > 0; left -= TICK_MS) act(() => void vi.advanceTimersByTime(TICK_MS));
}

test('fades to the next slide after 8 s, goes round, and stays within a count that shrinks', () => {
  const update = start();
  wait(8000);
  expect(hero).toMatchObject({ shown: 0, isFadingOut: true });
  wait(400);
  expect(hero).toMatchObject({ shown: 1, isFadingOut: false });
  // A full turn takes 8000 + 400 ms, so two of them lead from slide 1 through 2 to 0.
  wait(2 * 8400);
  expect(hero.shown).toBe(0);
  wait(2 * 8400);
  update({ count: 2 });
  expect(hero.shown).toBe(0);
});

test('a touch calls off an automatic fade, and the next one comes 16 s after the finger lifts', () => {
  start();
  // This is 200 ms into the fade.
  wait(8200);
  act(hero.onTouchStart);
  wait(20_000);
  act(hero.onTouchEnd);
  // The pause of 8 s is followed by a full wait of 8 s, so the fade is still one tick away.
  wait(15_900);
  expect(hero).toMatchObject({ shown: 0, isFadingOut: false });
  wait(100);
  expect(hero.isFadingOut).toBe(true);
});

test('a dot’s fade runs to its end under a touch', () => {
  start();
  act(() => hero.goTo(2));
  act(hero.onTouchStart);
  wait(400);
  expect(hero.shown).toBe(2);
});

test.each([{ count: 1 }, { isHeld: true }, { isMotionReduced: true }])('stands still with %o', (input) => {
  start(input);
  wait(9000);
  expect(hero).toMatchObject({ shown: 0, isFadingOut: false });
});

test('with reduced motion a dot switches at once', () => {
  start({ isMotionReduced: true });
  act(() => hero.goTo(1));
  expect(hero).toMatchObject({ shown: 1, isFadingOut: false });
});
