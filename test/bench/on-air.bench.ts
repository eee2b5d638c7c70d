/*
 * Measures what the library answers about programmes on air, over 5,000 channels of 70 programmes,
 * then the title parser alone on long awkward titles. The first guide page is timed twice, before
 * and after 95,000 channels without programmes join the store, so these must be added between the
 * two calls. The clock is fixed at `NOW`, and the stored programmes are placed around it. Reads go
 * through a timed driver, which lets the longest hold be given without SQLite's share.
 */
import { openTestLibrary } from '@test/support/library';
import { openNodeSqlite } from '@test/support/node-sqlite';
import { channelRow } from '@test/support/store-rows';
import { storeTelevisedChannels, type TelevisedChannel } from '@test/support/televised-library';
import { tempFolder } from '@test/support/temp-folder';
import { createTimeSlicer, HOUR_MS, hash53 } from '@/core/base';
import { listTeams, parseMatchup } from '@/core/clubs';
import { openStore } from '@/core/store';
import { bestTimeMs, report, timeWithHold } from './harness';
import { timeOutsideSqlite, withTimedReads } from './timed-sqlite';

const NOW = Date.UTC(2026, 0, 15, 20);
const CHANNELS = 5000;
const PROGRAMS_PER_CHANNEL = 70;
/**
 * Seventy programmes of 1.2 hours last 84 hours: from 48 hours before `NOW` to about 36 after it.
 */
const PROGRAM_MS = 1.2 * HOUR_MS;
const KNOWN_CHANNELS = 200;
const MANY_CHANNELS = 100_000;
const HOSTILE_LENGTH = 10_000;
const HOSTILE_PATTERNS = ['(', '[(', '()', '- ', '-', '.', ' ', ':', '-1', '1', 'a ', 'match ', 'é ', ' vs'];

using folder = tempFolder();
const slicer = createTimeSlicer();
const store = await openStore(withTimedReads(openNodeSqlite(folder.file('ivro.db'))), slicer);
const { library } = await openTestLibrary({ store, slicer, now: () => NOW });
await storeTelevisedChannels(
  store,
  Array.from({ length: CHANNELS }, (_, index) => channelAt(index)),
);

await measureMatches('match night', () => library.matchNight());
await measureMatches('replay matches', () => library.replayMatches());
await measureGuidePage('5,000');
// One added channel in three has a number; the others have null.
await store.library.applyChannels(
  Array.from({ length: MANY_CHANNELS - CHANNELS }, (_, index) =>
    channelRow(`Sans guide ${index}`, { number: index % 3 === 0 ? index : null }),
  ),
  [],
  NOW,
);
await measureGuidePage('100,000');
await measureHostileTitles();
await store.close();

async function measureMatches(what: string, load: () => Promise<unknown[]>): Promise<void> {
  // The first call is timed apart, before repeated calls can profit from anything it left warm. An
  // empty answer throws, as it would be quick for the wrong reason.
  const first = await timeWithHold(async () => {
    if ((await load()).length === 0) throw new Error(`No ${what} were found`);
  }, timeOutsideSqlite);
  report({ what: `On air: ${what}, first call`, figure: first.elapsedMs, unit: 'ms' });
  report({
    what: `On air: ${what}, 350,000 programmes`,
    figure: await bestTimeMs(load, 5),
    unit: 'ms',
    atMost: 150,
  });
  report({
    what: `On air: ${what}, longest hold outside SQLite`,
    figure: first.longestHoldMs,
    unit: 'ms',
    atMost: 50,
  });
}

async function measureGuidePage(among: string): Promise<void> {
  const figure = await bestTimeMs(async () => {
    const channels = await library.guideChannels({ limit: 150 });
    // A channel without a guide id adds an empty array, which `flatMap` drops.
    const guideIds = channels.flatMap(({ epgChannelId }) => epgChannelId ?? []);
    await library.guidePrograms(guideIds, NOW - HOUR_MS, NOW + 6 * HOUR_MS);
  });
  report({ what: `On air: first guide page among ${among} channels`, figure, unit: 'ms', atMost: 50 });
}

async function measureHostileTitles(): Promise<void> {
  let figure = 0;
  for (const pattern of HOSTILE_PATTERNS) {
    const run = pattern.repeat(HOSTILE_LENGTH / pattern.length);
    // The run goes before the teams, after them, and in brackets; the x closing it breaks the
    // repetition at its very end.
    for (const title of [`${run}x : PSG - OM`, `PSG - OM${run}x`, `PSG - OM (${run}x)`]) {
      figure = Math.max(figure, await bestTimeMs(() => parseMatchup(title, 'Sport'), 10));
    }
  }
  report({ what: 'On air: the worst hostile title of 10,000 characters', figure, unit: 'ms', atMost: 5 });
}

/** One channel in ten shows matches; a third of the other titles have a dash and must be read too. */
function channelAt(index: number): TelevisedChannel {
  const teams = listTeams();
  // Channels start 0, 5, 10 or 15 minutes late in turn, so that programmes do not all change at
  // the same instant.
  const first = NOW - 48 * HOUR_MS + (index % 4) * 300_000;
  const shows = Array.from({ length: PROGRAMS_PER_CHANNEL }, (_, slot) => {
    // A hash of the channel and the slot, not a random number, gives the same titles at each run.
    const roll = hash53(`${index}:${slot}`);
    // The visitor is one to five places after the host, round the list: slot 3 with a remainder of
    // 2 pairs teams 3 and 6.
    const [home, away] = [slot, slot + 1 + (roll % 5)].map((place) => teams[place % teams.length]?.label);
    const show = `Épisode ${roll.toString(36)}${roll % 3 === 0 ? ' - Le retour du héros' : ''}`;
    const start = first + slot * PROGRAM_MS;
    return index % 10 === 0
      ? { start, end: start + PROGRAM_MS, title: `Ligue 1 : ${home} - ${away}`, category: 'Football' }
      : {
          start,
          end: start + PROGRAM_MS,
          title: show,
          category: 'Série',
          description: `${show}. `.repeat(8),
        };
  });
  // The first 200 channels have a popularity of their own and the rest share 1000. Even indexes
  // keep a three-day archive; as match channels are multiples of ten, they all have one, which the
  // replay bench needs.
  return {
    name: `Chaîne ${index}`,
    popularity: index < KNOWN_CHANNELS ? index : 1000,
    archiveDays: index % 2 === 0 ? 3 : 0,
    shows,
  };
}
