import { SCORES_HOST } from '@test/stand-ins/scores';
import { RELAY_TARGET_HEADER } from '@/platform/relay/protocol';
import type { SamplePhone } from './sample';

declare global {
  var openServiceRequests: number;
  /** Pending while the clocks jump. */
  var clockJump: Promise<void> | undefined;
  var endClockJump: () => void;
}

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

  return {
    async advance(durationMs) {
      // A request caught by a jump would time out, and the app would rightly leave that service alone for a
      // minute. One sent between the two jumps would bring a goal whose banner is over after the second.
      await page.evaluate(() => {
        clockJump = new Promise((resolve) => {
          endClockJump = resolve;
        });
      });
      await page.waitForFunction(() => openServiceRequests === 0);
      world.cloud.advance(durationMs);
      await page.clock.fastForward(durationMs);
      await page.evaluate(() => endClockJump());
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
    await globalThis.clockJump;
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
