/*
 * Drives FrenchText with a hand-moved clock, so the gathering delay passes without real waiting.
 * The fake translator fails for adult texts and for "Broken", which shows how each failure affects
 * the shared state.
 */
import { DrivenClock } from '@test/support/driven-clock';
import { expect, test, vi } from 'vitest';
import { FrenchText } from './french-text';

test('the texts of one moment share a call a kind, and only non-adult outcomes set the state', async () => {
  const clock = new DrivenClock();
  const translate = vi.fn(async (texts: string[], { adult }: { adult?: boolean }) => {
    if (adult || texts.includes('Broken')) throw new Error('down');
    return { translations: new Map(texts.map((text) => [text, `fr ${text}`])), state: 'ok' as const };
  });
  const french = new FrenchText({ translate, isActive: async () => true, timers: clock, now: clock.now });

  // All three are asked before the clock moves, so they land in one flush. " A " is sent and
  // cached as "A".
  const answers = Promise.all([
    french.request(' A '),
    french.request('B'),
    french.request('C', { kind: 'description', adult: true }),
  ]);
  await clock.advance(40);
  expect(await answers).toEqual(['fr A', 'fr B', null]);
  expect(translate.mock.calls).toEqual([
    [['A', 'B'], { adult: false, kind: 'work' }],
    [['C'], { adult: true, kind: 'programme' }],
  ]);
  // The clock isn't moved here, so "A" can only come from memory.
  expect([french.canTranslate(), await french.request('A')]).toEqual([true, 'fr A']);

  // The activity check isn't repeated within a minute, so the failed call alone turns the state.
  const broken = french.request('Broken');
  await clock.advance(40);
  expect([await broken, french.canTranslate()]).toEqual([null, false]);
});
