/*
 * Leads one sample phone through its first badge and counts what is celebrated on the way. An
 * observer placed in the page adds up toasts and bursts of confetti, while the tests provoke
 * checks by moving the page's clock and announcing a change of visibility. Both tests share the
 * phone, and the second needs the favourite that the first has stored, so their order matters.
 */
import { afterAll, afterEach, beforeAll, expect, test } from 'vitest';
import { openSample, type SamplePhone } from './support';
import { button, LONG_PRESS } from './support/locators';
import { changeDatabase } from './support/read-database';

const UNLOCK = '🏆 Nouveau badge\u00a0: ❤️ Premiers favoris (bronze)';
const CHECK_SPACING_MS = 20_000;

let phone: SamplePhone;
beforeAll(async () => {
  phone = await openSample();
});
afterAll(() => phone?.close());
// Emptying the list charges an error to the test that raised it and leaves the next one a fresh
// start.
afterEach(() => expect(phone.errors.splice(0)).toEqual([]));

/** Returns a function that counts the unlock toasts and the bursts of confetti drawn since. */
async function recordMoments(): Promise<() => Promise<{ toasts: number; bursts: number }>> {
  // The handle points at the live object in the page, which the observer keeps adding to, and
  // jsonValue copies its totals at each call. Loading another page would lose both, so this comes
  // after openAt.
  const counts = await phone.page.evaluateHandle((unlock) => {
    const seen = { toasts: 0, bursts: 0 };
    let before = { ...seen };
    new MutationObserver(() => {
      const now = {
        toasts: Number(document.body.textContent.includes(unlock)),
        bursts: document.querySelectorAll('[data-testid="reward-confetti"]').length,
      };
      // A rise counts, mere presence doesn't: a toast that stays through ten changes adds 1, and
      // one that leaves and comes back adds 2.
      seen.toasts += Number(now.toasts > before.toasts);
      seen.bursts += Number(now.bursts > before.bursts);
      before = now;
    }).observe(document.body, { childList: true, characterData: true, subtree: true });
    return seen;
  }, UNLOCK);
  return () => counts.jsonValue();
}

/** Comes back to the app after a while, which asks for a check. */
async function returnToApp(): Promise<void> {
  const { page } = phone;
  await page.clock.fastForward(CHECK_SPACING_MS);
  await page.evaluate(() => document.dispatchEvent(new Event('visibilitychange')));
  await page.clock.fastForward(1500);
  await phone.settle();
}

async function openAt(path: string): Promise<void> {
  await phone.goto(path);
  await phone.settle();
}

test('a first favourite is celebrated once, and its badge is on the page', async () => {
  const { page } = phone;
  await page.clock.install();
  await openAt('/badges');
  await page.getByLabel('0 badges débloqués sur 9').waitFor();
  await page.getByLabel(/^Premiers favoris, verrouillé\. /).waitFor();
  // On New Year's Day this plays the greeting, whose rain would count as a burst below.
  await returnToApp();

  await openAt('/live');
  const moments = await recordMoments();
  await page
    .getByRole('button', { name: /^TF1, / })
    .first()
    .click(LONG_PRESS);
  await button(page, 'Ajouter aux favoris').click();
  await button(page, 'Retirer des favoris').waitFor();
  // Each poll makes another return to the app. The totals never go down, so a second toast or
  // burst can't be waited away: it ends in a timeout.
  await expect.poll(() => returnToApp().then(moments), { timeout: 60_000 }).toEqual({ toasts: 1, bursts: 1 });
  await returnToApp();
  await returnToApp();
  await page.getByTestId('reward-confetti').waitFor({ state: 'detached' });
  expect(await moments()).toEqual({ toasts: 1, bursts: 1 });

  await openAt('/badges');
  await page.getByLabel('1 badges débloqués sur 9').waitFor();
  await page.getByLabel(/^Premiers favoris, niveau bronze\. 1 \/ 10 /).waitFor();
});

test('with reduced motion the toast comes and nothing flies', async () => {
  // The favourite is still stored, so without the record of badges the same unlock is due again.
  await changeDatabase(phone, "DELETE FROM kv WHERE key = 'rewards.badges'");
  const { page } = phone;
  await page.emulateMedia({ reducedMotion: 'reduce' });
  const moments = await recordMoments();
  await expect.poll(moments, { timeout: 60_000 }).toEqual({ toasts: 1, bursts: 0 });
});
