/*
 * Benches the TV guide from download to links: a large import over HTTP, the same import again,
 * the linking of its channels, the refusal of an endless gzip, and the parsing and language
 * detection without JIT. The first process opens one store, which its three benches share through
 * deps. Their order matters, because benchLinking links again what benchImport has stored. The
 * reading bench comes last, in a child process that opens no store.
 */
import { gzipSync } from 'node:zlib';
import { channelAt, generate, guideParts, startStandIns, startStandInsApart } from '@test/stand-ins';
import { openTestStore } from '@test/support/store';
import { tempFolder } from '@test/support/temp-folder';
import { createTimeSlicer, silentLogger, TaskQueue } from '@/core/base';
import { detectTextLanguage } from '@/core/catalogue';
import { memorySecretStore } from '@/core/device';
import { ImportService } from '@/core/import';
import { type GuideDeps, importEpg, relinkGuide } from '@/core/import/guide';
import { parseXmltv } from '@/core/import/guide/xmltv/xmltv-parser';
import { createFetchHttpClient } from '@/core/sources';
import {
  bestTimeMs,
  isJitless,
  peakMemoryMb,
  report,
  runApart,
  timeMs,
  timeWithHold,
  timeWithOwnHold,
} from './harness';

// About 200 MB of text.
const GUIDE = { channels: 12_500, programmesPerChannel: 36 };
/**
 * 12,500 channels with 36 programmes each make 450,000, the count that both imports must return.
 */
const PROGRAMMES = GUIDE.channels * GUIDE.programmesPerChannel;
const SOURCE_ID = 'guide';

if (isJitless) {
  await benchReading();
} else {
  using folder = tempFolder();
  const deps = await openDeps(folder.file('ivro.db'));
  await benchImport(deps);
  await benchLinking(deps);
  await benchEndlessGzip(deps);
  await deps.store.close();
  await runApart('test/bench/guide.bench.ts', { jitless: true });
}

async function openDeps(path: string): Promise<GuideDeps> {
  const slicer = createTimeSlicer();
  const store = await openTestStore(path, slicer);
  await store.sources.insert({
    id: SOURCE_ID,
    name: 'Guide',
    type: 'm3u-url',
    displayLocation: 'stand-in',
    secretRef: 'none',
    epgDisplayUrl: null,
    priority: 0,
    createdAt: 0,
  });
  return {
    store,
    secrets: memorySecretStore(),
    http: createFetchHttpClient(),
    now: Date.now,
    // Hands out the slicer that the store was opened with, not a new one for each call.
    slicer: () => slicer,
    logger: silentLogger,
    relinks: new TaskQueue(),
  };
}

async function benchImport(deps: GuideDeps): Promise<void> {
  const provider = await startStandInsApart({ guide: GUIDE });
  // The count is checked on both imports, so that one that failed or stopped early can't pass for
  // a fast one.
  const importGuide = async () => {
    const { programs, failure } = await importEpg(deps, {
      sourceId: SOURCE_ID,
      locator: provider.gzipGuideUrl,
      credentials: null,
    });
    if (programs !== PROGRAMMES) throw new Error(`${programs} programmes were imported (${failure})`);
  };
  try {
    // Node loads its HTTP client at the first request; an idle app has one.
    await (await fetch(provider.url)).arrayBuffer();
    // The peak of a process never falls, so it is read just before and just after the first
    // import. A peak of 120 MB before and 210 MB after makes 90 MB for the import. The second
    // import stays out of this figure.
    const idleMb = peakMemoryMb();
    const first = await timeWithOwnHold(importGuide);
    const aboveIdleMb = peakMemoryMb() - idleMb;
    const againMs = await timeMs(importGuide);
    const baseline = { what: 'first import', figure: first.elapsedMs };

    report({ what: 'guide: import 200 MB of gzip, 450,000 programmes', figure: first.elapsedMs, unit: 'ms' });
    report({ what: 'guide: peak memory above idle', figure: aboveIdleMb, unit: 'MB', atMost: 150 });
    report({
      what: 'guide: longest hold of the event loop',
      figure: first.longestHoldWithCollectionsMs,
      unit: 'ms',
      atMost: 50,
    });
    // Node.js enlarges its heap for new objects in one go, which can be the longest hold by far.
    report({
      what: 'guide: longest garbage collection meanwhile',
      figure: first.longestCollectionMs,
      unit: 'ms',
    });
    report({ what: 'guide: import again, unchanged', figure: againMs, unit: 'ms', baseline });
  } finally {
    await provider.close();
  }
}

async function benchLinking(deps: GuideDeps): Promise<void> {
  // The playlist has as many channels as the guide, each with the tvg-id and name that channelAt
  // gives for its index.
  const entries = generate(GUIDE.channels, (index) => {
    const { name, country, tvgId } = channelAt(index);
    return `#EXTINF:-1 tvg-id="${tvgId}",${country}: ${name}\nhttp://tv.example/${index}.ts\n`;
  });
  const read = async () => `#EXTM3U\n${[...entries].join('')}`;
  // The channels come in through the app's own import, as a second source, before the timer
  // starts: the figures below are for relinkGuide alone. ImportService takes a slicer itself,
  // where GuideDeps holds a function that returns one.
  await new ImportService({ ...deps, slicer: deps.slicer() }).addSource({
    type: 'm3u-file',
    fileName: 'tv.m3u',
    read,
  });

  const { elapsedMs, longestHoldMs } = await timeWithHold(() => relinkGuide(deps));
  report({ what: 'guide: link 12,500 channels again', figure: elapsedMs, unit: 'ms' });
  report({ what: 'guide: longest hold while linking', figure: longestHoldMs, unit: 'ms', atMost: 50 });
}

async function benchEndlessGzip(deps: GuideDeps): Promise<void> {
  const provider = await startStandIns();
  // The gzip format lets members follow one another in one file. Each member here unfolds to
  // 10,000,000 bytes, so 1000 of them make 10 GB, while the repeated text keeps the served body
  // small.
  const member = gzipSync(Buffer.alloc(10_000_000, '<tv>'));
  const url = provider.serve('/endless.xml.gz', Buffer.concat(Array.from({ length: 1000 }, () => member)));
  try {
    const figure = await timeMs(async () => {
      const { failure } = await importEpg(deps, { sourceId: SOURCE_ID, locator: url, credentials: null });
      // A refusal is the expected end. Success, or another failure, would make the time
      // meaningless, so it stops the bench.
      if (failure !== 'epg-unavailable') throw new Error(`The endless guide ended with ${failure}`);
    });
    report({ what: 'guide: refuse a gzip that unfolds to 10 GB', figure, unit: 'ms' });
  } finally {
    await provider.close();
  }
}

async function benchReading(): Promise<void> {
  // 200 channels with 50 programmes each make 10,000. The text is joined before the timer starts,
  // so its making isn't counted.
  const text = [...guideParts({ channels: 200, programmesPerChannel: 50 }, Date.now())].join('');
  const parseMs = await bestTimeMs(() => parseXmltv(text));
  report({ what: 'guide: parse 10,000 programmes, no JIT', figure: parseMs, unit: 'ms' });

  const texts = parseXmltv(text)
    .programs.slice(0, 1000)
    .map(({ title, description }) => `${title}. ${description}`);
  const detectMs = await bestTimeMs(() => texts.map(detectTextLanguage));
  report({ what: 'guide: tell the language of 1,000 programmes, no JIT', figure: detectMs, unit: 'ms' });
}
