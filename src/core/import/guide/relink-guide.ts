import { forEachSliced } from '@/core/base';
import { type ParsedName, parseName } from '@/core/catalogue';
import type { EpgLink, GuideChannel, StreamGuideLink } from '@/core/store';
import type { NameReaders } from './guide-index';
import { languagesAgree } from './guide-language';
import { channelNameKeys, mergeEpgLinks } from './guide-links';
import type { GuideDeps } from './guide-types';
import { type EpgCandidate, matchEpgChannels } from './match-channels';
import { exhaustedGuides, guideLanguages } from './stored-guide';

export function relinkGuide(deps: GuideDeps): Promise<number> {
  return deps.relinks.enqueue(async () => {
    const guideChannels = await deps.store.epg.guideChannels();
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
  const xmltvChannels = guideChannels.filter((channel) => channel.streamKey === null);
  const options = { ...displayNameReaders(), slicer: deps.slicer() };

  // Detecting a guide channel's language is costly, so a first pass finds the ones worth reading.
  const firstPass = await matchEpgChannels([...candidates.values()], xmltvChannels, options);
  const languages = await guideLanguages(
    deps,
    [...firstPass, ...streamLinks].map((link) => link.epgChannelId),
  );
  const guideLanguage = (epgChannelId: string) => languages.get(epgChannelId) ?? null;

  const matched = await matchEpgChannels([...candidates.values()], xmltvChannels, {
    ...options,
    guideLanguage,
  });
  const agreeing = streamLinks.filter(({ channelId, epgChannelId }) =>
    languagesAgree(candidates.get(channelId)?.language ?? null, guideLanguage(epgChannelId)),
  );
  return mergeEpgLinks(matched, await preferRunning(deps, agreeing, matched));
}

async function readCandidates({ store, slicer }: GuideDeps): Promise<Map<string, EpgCandidate>> {
  const candidates = new Map<string, EpgCandidate>();
  await forEachSliced(await store.library.allChannelsForEpg(), slicer(), (channel) => {
    candidates.set(channel.id, { ...channel, nameKeys: channelNameKeys(channel) });
  });
  return candidates;
}

/**
 * Keeps a panel's short guide that has run out from hiding a running one. Of a channel's several stream guides
 * the last one counts, so those that have run out come first, and are left out if the channel's match runs.
 */
async function preferRunning(
  deps: GuideDeps,
  streamLinks: readonly StreamGuideLink[],
  matched: readonly EpgLink[],
): Promise<StreamGuideLink[]> {
  const matches = new Map(matched.map((link) => [link.channelId, link.epgChannelId]));
  const exhausted = await exhaustedGuides(
    deps,
    streamLinks.flatMap((link) => [link.epgChannelId, matches.get(link.channelId) ?? link.epgChannelId]),
  );
  const isExhausted = (link: StreamGuideLink) => exhausted.has(link.epgChannelId);
  const hasRunningMatch = ({ channelId }: StreamGuideLink) => {
    const match = matches.get(channelId);
    return match !== undefined && !exhausted.has(match);
  };
  return [
    ...streamLinks.filter((link) => isExhausted(link) && !hasRunningMatch(link)),
    ...streamLinks.filter((link) => !isExhausted(link)),
  ];
}

/** Guides spell names as messily as playlists do, and are read by the same rules. */
function displayNameReaders(): NameReaders {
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
