/*
 * Rebuilds the links between library channels and guides from what is stored. XMLTV channels are
 * matched twice, first without languages and then with those of the guides found, and channels
 * whose guide has run out are matched again among the others. The result is merged with the
 * streams' own guides, and the saved list covers the whole library. Reading, matching and saving
 * run as one task in the relink queue.
 */
import { forEachSliced } from '@/core/base';
import { type ParsedName, parseName } from '@/core/catalogue';
import type { EpgLink, GuideChannel, StreamGuideLink } from '@/core/store';
import type { NameReaders } from './guide-index';
import { languagesAgree } from './guide-language';
import { channelNameKeys, mergeEpgLinks } from './guide-links';
import type { GuideDeps } from './guide-types';
import { type EpgCandidate, matchEpgChannels } from './match-channels';
import { exhaustedGuides, guideLanguages } from './stored-guide';

/** Links every library channel to its guide anew, and returns the number of links. */
export function relinkGuide(deps: GuideDeps): Promise<number> {
  return deps.relinks.enqueue(async () => {
    const guideChannels = await deps.store.epg.guideChannels();
    // Without guide channels the empty list is still saved.
    const links = guideChannels.length > 0 ? await findLinks(deps, guideChannels) : [];
    await deps.store.library.setEpgLinks(links);
    return links.length;
  });
}

async function findLinks(deps: GuideDeps, guideChannels: readonly GuideChannel[]): Promise<EpgLink[]> {
  const [candidates, streamLinks] = await Promise.all([
    readCandidates(deps),
    deps.store.library.streamGuideLinks(),
  ]);
  // A stream key marks a stream's own guide, which comes in through `streamLinks` and not by
  // matching.
  const xmltvChannels = guideChannels.filter((channel) => channel.streamKey === null);
  const options = { ...displayNameReaders(), slicer: deps.slicer() };

  // Detecting a guide channel's language is costly, so a first pass finds the ones worth reading.
  const firstPass = await matchEpgChannels([...candidates.values()], xmltvChannels, options);
  // Stream guides are included because `agrees` checks their language too.
  const languages = await guideLanguages(deps, guideIdsOf([...firstPass, ...streamLinks]));
  const guideLanguage = (epgChannelId: string) => languages.get(epgChannelId) ?? null;

  const matchAmong = (channels: readonly GuideChannel[]) =>
    matchEpgChannels([...candidates.values()], channels, { ...options, guideLanguage });
  const matched = await matchAmong(xmltvChannels);
  // The callback matches the whole library again, so it runs only if some matched guide has run
  // out.
  const substitutes = await findSubstitutes(deps, matched, (exhausted) =>
    matchAmong(xmltvChannels.filter(({ id }) => !exhausted.has(id))),
  );
  for (const [id, language] of await guideLanguages(deps, guideIdsOf(substitutes)))
    languages.set(id, language);

  // `guideLanguage` reads the map at the time of the call, so the substitutes' languages must be
  // added before this check is used.
  const agrees = ({ channelId, epgChannelId }: StreamGuideLink) =>
    languagesAgree(candidates.get(channelId)?.language ?? null, guideLanguage(epgChannelId));
  // Substitutes go behind the matches they replace, because the last match of a channel counts.
  return mergeLinks(deps, [...matched, ...substitutes.filter(agrees)], streamLinks.filter(agrees));
}

/** For the channels whose guide has run out: their links to another one that still runs. */
async function findSubstitutes(
  deps: GuideDeps,
  matched: readonly EpgLink[],
  matchWithout: (exhausted: ReadonlySet<string>) => Promise<EpgLink[]>,
): Promise<EpgLink[]> {
  const exhausted = await exhaustedGuides(deps, guideIdsOf(matched));
  if (exhausted.size === 0) return [];
  const stale = matched.filter((link) => exhausted.has(link.epgChannelId));
  const staleIds = new Set(stale.map((link) => link.channelId));
  // The new pass covers every channel, but those whose guide still runs must keep their first
  // link.
  const others = (await matchWithout(exhausted)).filter((link) => staleIds.has(link.channelId));
  // The second choices haven't been checked yet. A channel whose second choice has run out too
  // gets no substitute and keeps its old link in `matched`.
  const alsoExhausted = await exhaustedGuides(deps, guideIdsOf(others));
  return others.filter((link) => !alsoExhausted.has(link.epgChannelId));
}

function guideIdsOf(links: readonly StreamGuideLink[]): string[] {
  return links.map((link) => link.epgChannelId);
}

/**
 * Keyed by channel id, so that a stream link can look up its channel's language.
 */
async function readCandidates({ store, slicer }: GuideDeps): Promise<Map<string, EpgCandidate>> {
  const candidates = new Map<string, EpgCandidate>();
  await forEachSliced(await store.library.allChannelsForEpg(), slicer(), (channel) => {
    candidates.set(channel.id, { ...channel, nameKeys: channelNameKeys(channel) });
  });
  return candidates;
}

/** A guide that has run out never hides one that still runs. Of a channel's matches, the last one counts. */
async function mergeLinks(
  deps: GuideDeps,
  matched: readonly EpgLink[],
  streamLinks: readonly StreamGuideLink[],
): Promise<EpgLink[]> {
  const withStream = new Set(streamLinks.map((link) => link.channelId));
  // Only channels with both kinds of link need a comparison, which keeps the check for exhausted
  // guides small.
  const rivals = matched.filter((link) => withStream.has(link.channelId));
  const exhausted = await exhaustedGuides(deps, guideIdsOf([...rivals, ...streamLinks]));
  const isExhausted = (link: StreamGuideLink) => exhausted.has(link.epgChannelId);
  const runningStreams = streamLinks.filter((link) => !isExhausted(link));
  const withRunningStream = new Set(runningStreams.map((link) => link.channelId));
  const withRunningMatch = new Set(rivals.filter((link) => !isExhausted(link)).map((link) => link.channelId));
  // If just one side still runs, the other is left out here. If both run or both have run out,
  // both are handed over and `mergeEpgLinks` decides, where a stream guide replaces a match unless
  // that was by exact id. Running streams come last so that they beat exhausted ones of the same
  // channel.
  return mergeEpgLinks(
    matched.filter((link) => !isExhausted(link) || !withRunningStream.has(link.channelId)),
    // Of a channel's several stream guides the last one counts.
    [
      ...streamLinks.filter((link) => isExhausted(link) && !withRunningMatch.has(link.channelId)),
      ...runningStreams,
    ],
  );
}

/** Guides spell names as messily as playlists do, and are read by the same rules. */
function displayNameReaders(): NameReaders {
  // The key and the country come from the same parse, and the matching passes ask for the same
  // names again, so each name is parsed once per relink.
  const parsedNames = new Map<string, ParsedName>();
  const parse = (displayName: string) => {
    const parsed = parsedNames.get(displayName) ?? parseName(displayName);
    parsedNames.set(displayName, parsed);
    return parsed;
  };
  return {
    nameKey: (name) => parse(name).key,
    nameCountry: (name) => parse(name).prefix?.info.country ?? null,
  };
}
