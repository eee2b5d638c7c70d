import { SCORES_HOST } from '@test/stand-ins/scores';
import { RELAY_TARGET_HEADER } from '@/platform/relay/protocol';
import type { SamplePhone } from './sample';

declare global {
  var openServiceRequests: number;
}

/** A clock can only be held at a time to come, and a busy machine is slow to ask for it. */
const HOLD_LEAD_MS = 10_000;

export type WorldClock = {
  /** Moves the services' clock and the app's together. Every poll that was waiting then reads the new time. */
  advance(durationMs: number): Promise<void>;
};

/** From then on, requests to the scores and the cloud never time out: don't make these services hang. */
export async function driveWorldClock({ page, world }: SamplePhone): Promise<WorldClock> {
  const watched = {
    header: RELAY_TARGET_HEADER,
    services: [`https://${SCORES_HOST}/`, `${world.cloud.url}/`],
  };
  await page.clock.install();
  await page.addInitScript(countServiceRequests, watched);
  await page.evaluate(countServiceRequests, watched);

  // A request caught by a jump would time out, and the app would rightly leave that service alone for a
  // minute; or it would bring the old scores, which the app would keep as fresh.
  const waitForAnswers = () => page.waitForFunction(() => openServiceRequests === 0);

  return {
    async advance(durationMs) {
      // With the app's clock held, no poll can fall between the two jumps: what it brings would show, and be
      // over after the second.
      const leadMs = durationMs > HOLD_LEAD_MS ? HOLD_LEAD_MS : 0;
      if (leadMs > 0) await page.clock.pauseAt((await page.evaluate(() => Date.now())) + leadMs);
      await waitForAnswers();
      world.cloud.advance(durationMs);
      await waitForAnswers();
      await page.clock.fastForward(durationMs - leadMs);
      if (leadMs > 0) await page.clock.resume();
    },
  };
}

/** Runs in the page. Streams aren't counted, as they never end. */
function countServiceRequests({ header, services }: { header: string; services: string[] }): void {
  const { fetch } = window;
  globalThis.openServiceRequests = 0;
  window.fetch = async (input, init) => {
    const target = new Headers(init?.headers).get(header);
    if (!services.some((service) => target?.startsWith(service))) return fetch(input, init);
    openServiceRequests++;
    try {
      // Without its signal, a request that leaves between the last wait and the jump outlives it.
      const response = await fetch(input, { ...init, signal: null });
      await response.clone().arrayBuffer();
      return response;
    } finally {
      openServiceRequests--;
    }
  };
}
