/*
 * Checks when `useFrench` asks for a translation, by recording the batches that reach a fake
 * `translate`. A real `FrenchText` runs on a driven clock, the tests flip `isActive` and `isDown`,
 * and `Probe` copies the hook's result into `shown`. The clock, the flags and `frenchText` are
 * shared, so the second test starts with what the first one left in them.
 */
import { DrivenClock } from '@test/support/driven-clock';
import { createHookRoot } from '@test/support/render-hooks';
import { act } from 'react';
import { expect, test, vi } from 'vitest';
import { FrenchText } from '@/core/cloud';
import { useFrench } from './useFrench';

const PLOT = 'The story of a man who has lost his memory and the woman that is looking for him.';
const OTHER_PLOT = 'The detective and her brother are looking for the man who has killed their father.';

const UNTRANSLATABLE = 'The Who and the Band are what they are.';

const clock = new DrivenClock();
/**
 * One entry for each call of `translate`, with the texts sent together in that call.
 */
const asked: string[][] = [];
let isActive = false;
let isDown = false;
const frenchText = new FrenchText({
  async translate(texts) {
    asked.push(texts);
    if (isDown) return { translations: new Map(), state: 'unavailable' };
    // State 'ok' with an empty map means that the service works but left the text as it was,
    // unlike 'off' and 'unavailable'.
    if (texts.includes(UNTRANSLATABLE)) return { translations: new Map(), state: 'ok' };
    const french = new Map(texts.map((text) => [text, `fr ${text}`]));
    return isActive ? { translations: french, state: 'ok' } : { translations: new Map(), state: 'off' };
  },
  isActive: async () => isActive,
  timers: clock,
  now: clock.now,
});

vi.mock('@/state', () => ({
  useApp: () => ({ services: { frenchText }, prefs: { preferredLanguages: ['fr'] } }),
}));

let shown: string | null;

function Probe({ text = PLOT }: { text?: string }) {
  shown = useFrench(text, 'plot', 'browse');
  return null;
}

test('a text that stayed foreign is translated once the AI is switched on, without being mounted again', async () => {
  const draw = createHookRoot();
  await act(async () => draw(<Probe />));
  await act(() => clock.advance(40));
  expect(shown).toBe(PLOT);

  isActive = true;
  await act(async () => {
    void frenchText.request(OTHER_PLOT);
    await clock.advance(40);
  });
  // The answer for the other plot shows that the service can translate now, which makes the
  // mounted probe ask again. That new request needs its own advance.
  await act(() => clock.advance(40));
  expect(shown).toBe(`fr ${PLOT}`);
  expect(asked).toEqual([[PLOT], [OTHER_PLOT], [PLOT]]);
});

test('a text that the service leaves as it is isn’t sent again each time the service comes back', async () => {
  const draw = createHookRoot();
  const ask = (text: string) =>
    act(async () => {
      void frenchText.request(text);
      await clock.advance(40);
    });
  isActive = true;
  await act(async () => draw(<Probe text={UNTRANSLATABLE} />));
  await act(() => clock.advance(40));
  // Drops the probe's own first request, so that only calls made after the outage count.
  asked.length = 0;

  isDown = true;
  await ask('One');
  isDown = false;
  await ask('Two');
  await act(() => clock.advance(40));
  expect(asked).toEqual([['One'], ['Two']]);
});
