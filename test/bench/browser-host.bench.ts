/*
 * Measures in Chromium how long an import of 100,000 entries takes, and whether the services start
 * as fast with that library as without it. One page goes through it in order: a first start, the
 * import, a reload and a second start.
 */
import { buildWeb } from '@host/build';
import { openPhone } from '@test/journeys/support';
import type {} from '@test/platform/import-page';
import { startStandInsApart } from '@test/stand-ins';
import { report } from './harness';

const ENTRY = 'test/platform/import-page.ts';

const root = await buildWeb({ entry: ENTRY });
const standIns = await startStandInsApart({ entries: 100_000 });
const phone = await openPhone({ root });
const boot = () => phone.page.evaluate(() => window.importPage.boot());

try {
  const emptyMs = await boot();
  const imported = await phone.page.evaluate(
    (url) => window.importPage.addPlaylist(url),
    standIns.playlistUrl,
  );
  report({ what: 'Chromium: import of 100,000 entries', figure: imported.totalMs, unit: 'ms' });

  await phone.page.reload();
  // With a baseline, the goal bounds the ratio: after a first start of 400 ms, this one may take
  // 400 ms at most.
  report({
    what: 'Chromium: services ready after a reload, 100,000 entries',
    figure: await boot(),
    unit: 'ms',
    baseline: { what: 'first start', figure: emptyMs },
    atMost: 1,
  });
} finally {
  await Promise.all([phone.close(), standIns.close()]);
}
