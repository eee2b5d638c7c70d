import { settle } from '@test/support/driven-clock';
import { createHookRoot } from '@test/support/render-hooks';
import { expect, test, vi } from 'vitest';
import { useRegionChoice } from './useRegionChoice';

const BELGIUM = { name: 'Belgique', country: 'BE' };

/**
 * Lets a test end the search when it wants. `locate` reads this variable when called, so a new one
 * has to be assigned before `followPosition`.
 */
let position = Promise.withResolvers();
/**
 * Starts as `CH` so that three results can be told apart: unchanged, automatic (null) and picked
 * (`BE`).
 */
let country: string | null = 'CH';
const toasts: string[] = [];

vi.mock('@/features/events', () => ({ useEventsSettings: () => ({ locate: () => position.promise }) }));
vi.mock('@/features/partners', () => ({
  useRegion: () => ({
    async choose(chosen: string | null) {
      country = chosen;
    },
  }),
}));
vi.mock('@/state', () => ({ useFailureReport: () => () => () => {} }));
vi.mock('@/ui', () => ({
  useBusy: () => ({ run: (task: () => Promise<void>) => task() }),
  useToast: () => (text: string) => toasts.push(text),
}));

let choice: ReturnType<typeof useRegionChoice>;

function Probe() {
  choice = useRegionChoice();
  return null;
}

test.each([
  ['gives the region', null, 'ok', null, 'Région déduite de votre position approximative.'],
  ['gives way to a region picked meanwhile', BELGIUM, 'ok', 'BE', undefined],
  ['isn’t missed once a region is picked', BELGIUM, 'denied', 'BE', undefined],
  ['that isn’t found changes nothing', null, 'denied', 'CH', expect.stringMatching(/^Position indisponible/)],
])('the position %s', async (_, picked, outcome, expected, toast) => {
  position = Promise.withResolvers();
  country = 'CH';
  toasts.length = 0;
  createHookRoot()(<Probe />);
  choice.followPosition();
  // Picked while the search is still pending, which is the race under test. Without the check in
  // the hook, the `ok` case would end with null instead of `BE`.
  if (picked) choice.pick(picked);
  position.resolve(outcome);
  await settle();
  expect([country, toasts[0]]).toEqual([expected, toast]);
});
