import { chunk, DAY_MS, forEachSliced, groupBy } from '@/core/base';
import { guideTextLanguage } from './guide-language';
import type { GuideDeps } from './guide-types';

const LANGUAGE_LOOK_AHEAD_MS = DAY_MS;
const CHANNELS_PER_READ = 50;

/** The language of those guide channels whose next day of programmes has a clear one. */
export async function guideLanguages(
  { store, now, slicer }: GuideDeps,
  epgChannelIds: readonly string[],
): Promise<Map<string, string>> {
  const from = now();
  const languages = new Map<string, string>();
  for (const ids of chunk([...new Set(epgChannelIds)], CHANNELS_PER_READ)) {
    const coming = await store.epg.window(ids, from, from + LANGUAGE_LOOK_AHEAD_MS);
    await forEachSliced(coming, slicer(), ([id, programs]) => {
      const language = guideTextLanguage(programs);
      if (language) languages.set(id, language);
    });
  }
  return languages;
}

/** The guide channels that have no current or future programme, or none that ends after `time`. */
export async function exhaustedGuides(
  { store, now, slicer }: GuideDeps,
  epgChannelIds: readonly string[],
  time = now(),
): Promise<Set<string>> {
  const running = await store.epg.withProgramsAfter(epgChannelIds, time);
  await slicer().maybeYield();
  return new Set(epgChannelIds.filter((id) => !running.has(id)));
}

/** The channels of the source's stored XMLTV guide. */
export async function storedGuideIds({ store }: GuideDeps, sourceId: string): Promise<string[]> {
  const channels = await store.epg.guideChannels();
  return channels
    .filter((channel) => channel.sourceId === sourceId && channel.streamKey === null)
    .map(({ id }) => id);
}

/** Whether the source's stored XMLTV guide still has something to show. */
export async function hasRunningGuide(deps: GuideDeps, sourceId: string): Promise<boolean> {
  return isAnyRunning(deps, await storedGuideIds(deps, sourceId));
}

/** The channels of every XMLTV guide of which nothing is left to show. */
export async function exhaustedXmltvIds(deps: GuideDeps): Promise<Set<string>> {
  const channels = (await deps.store.epg.guideChannels()).filter(({ streamKey }) => streamKey === null);
  const exhausted = new Set<string>();
  for (const guide of groupBy(channels, ({ sourceId }) => sourceId).values()) {
    const ids = guide.map(({ id }) => id);
    if (!(await isAnyRunning(deps, ids))) for (const id of ids) exhausted.add(id);
  }
  return exhausted;
}

async function isAnyRunning({ store, now }: GuideDeps, epgChannelIds: readonly string[]): Promise<boolean> {
  for (const ids of chunk(epgChannelIds, CHANNELS_PER_READ)) {
    if ((await store.epg.withProgramsAfter(ids, now())).size > 0) return true;
  }
  return false;
}
