/*
 * Links library channels to guide channels by the strongest evidence that holds: an exact id, then
 * a loosely equal id, then a name. All guide channels are indexed first and the name keys of the
 * whole library collected, because judging an id needs both. Each candidate is then matched on its
 * own, and the work passes through the slicer.
 */
import { compactKey, compareFrench, forEachSliced, noYield, type TimeSlicer } from '@/core/base';
import type { EpgLink, GuideChannel } from '@/core/store';
import { countryOfId } from './guide-ids';
import { countryOf, GuideIndex, type IndexedGuideChannel, type NameReaders } from './guide-index';
import { languagesAgree } from './guide-language';

/**
 * Keys in `nameKeys` must have the form that the `nameKey` option gives to display names. A null
 * country means unknown.
 */
export type EpgCandidate = {
  id: string;
  name: string;
  tvgIds: readonly string[];
  country: string | null;
  language: string;
  nameKeys?: readonly string[];
};

export type MatchOptions = Partial<NameReaders> & {
  guideLanguage?: (epgChannelId: string) => string | null;
  slicer?: TimeSlicer;
};

type Evidence = Required<Pick<MatchOptions, 'guideLanguage'>> & {
  index: GuideIndex;
  libraryKeys: ReadonlySet<string>;
};

/** Some playlists give 01TV's id to every channel that has none. 01TV itself is found by its name. */
const FILLER_ID = '01tv.fr';

/** At most one link for each candidate, in their order. One guide channel may feed several. */
export async function matchEpgChannels(
  candidates: readonly EpgCandidate[],
  guideChannels: readonly Pick<GuideChannel, 'id' | 'displayNames'>[],
  options: MatchOptions = {},
): Promise<EpgLink[]> {
  const {
    nameKey = compactKey,
    nameCountry = () => null,
    guideLanguage = () => null,
    slicer = noYield,
  } = options;
  const index = new GuideIndex({ nameKey, nameCountry });
  await forEachSliced(guideChannels, slicer, (channel) => index.add(channel));

  // Must be complete before the first match: a guide channel may name a candidate that comes later
  // in the list.
  const libraryKeys = new Set<string>();
  await forEachSliced(candidates, slicer, (candidate) => {
    for (const key of keysOf(candidate)) libraryKeys.add(key);
  });

  const links: EpgLink[] = [];
  await forEachSliced(candidates, slicer, (candidate) => {
    const link = matchCandidate(candidate, { index, libraryKeys, guideLanguage });
    if (link) links.push(link);
  });
  return links;
}

function matchCandidate(candidate: EpgCandidate, evidence: Evidence): EpgLink | null {
  const { id: channelId, country } = candidate;
  const { index, guideLanguage } = evidence;
  const tvgIds = candidate.tvgIds.filter((tvgId) => tvgId.toLowerCase() !== FILLER_ID);
  // Every id is tried exactly before one is tried loosely, so an exact second id beats a loose
  // first one.
  for (const tvgId of tvgIds) {
    const guide = index.withId(tvgId);
    if (guide && isCredible(guide, candidate, evidence))
      return { channelId, epgChannelId: guide.id, method: 'tvg-id' };
  }
  for (const tvgId of tvgIds) {
    const guide = pick(index.withLooseId(tvgId), country, countryOfId(tvgId));
    if (guide && isCredible(guide, candidate, evidence)) {
      return { channelId, epgChannelId: guide.id, method: 'tvg-id-loose' };
    }
  }
  // The name already fits here and `pick` settles the country, so only the language is left to
  // check.
  for (const key of keysOf(candidate)) {
    const guide = pick(index.withNameKey(key), country, null);
    if (guide && languagesAgree(candidate.language, guideLanguage(guide.id))) {
      return { channelId, epgChannelId: guide.id, method: 'name' };
    }
  }
  return null;
}

// Playlists copy guide ids from one entry to the next, so an id alone proves little.
function isCredible(guide: IndexedGuideChannel, candidate: EpgCandidate, evidence: Evidence): boolean {
  // For TF1, a guide channel named M6 is refused if M6 is in the library. One named Première,
  // which no candidate bears, passes, as does one without names.
  const namesSomeoneElse =
    !keysOf(candidate).some((key) => guide.nameKeys.has(key)) &&
    [...guide.nameKeys].some((key) => evidence.libraryKeys.has(key));
  const guideCountry = countryOf(guide);
  const isAbroad = candidate.country && guideCountry && candidate.country !== guideCountry;
  return (
    !namesSomeoneElse && !isAbroad && languagesAgree(candidate.language, evidence.guideLanguage(guide.id))
  );
}

function pick(
  guides: readonly IndexedGuideChannel[],
  country: string | null,
  hint: string | null,
): IndexedGuideChannel | null {
  if (guides.length === 0) return null;
  const plainestOf = (wanted: string | null) =>
    plainest(guides.filter((guide) => countryOf(guide) === wanted));
  // A known country never yields a foreign guide: a CH channel gets nothing from guides of BE and
  // FR, but may get one of unknown country.
  if (country) return plainestOf(country) ?? plainestOf(null);
  const hinted = hint ? plainestOf(hint) : null;
  if (hinted) return hinted;
  // Guides of unknown country don't count: FR and unknown still give a result, BE and FR are
  // ambiguous.
  const countries = new Set(guides.map(countryOf).filter((known) => known !== null));
  return countries.size > 1 ? null : plainest(guides);
}

function plainest(guides: readonly IndexedGuideChannel[]): IndexedGuideChannel | null {
  let best: IndexedGuideChannel | null = null;
  for (const guide of guides) {
    // Equal lengths give 0 and leave the choice to the order of ids: yy beats zz.
    if (!best || (guide.looseId.length - best.looseId.length || compareFrench(guide.id, best.id)) < 0)
      best = guide;
  }
  return best;
}

/**
 * Empty keys are dropped, as they would make unrelated nameless channels match.
 */
function keysOf({ name, nameKeys = [] }: EpgCandidate): readonly string[] {
  const keys = nameKeys.filter((key) => key !== '');
  return keys.length > 0 ? keys : [compactKey(name)];
}
