/*
 * Finds the channels that answer a question, by name and by meaning, and hands them to the shared
 * ranking. Both sources are fetched together, then filtered into one map by id, which holds what
 * may be shown. If one search or lookup fails, the whole call fails.
 */
import type { Preferences } from '@/core/base';
import { categoryLabel } from '@/core/catalogue';
import type { DecoratedChannel, LibraryService } from '@/core/library';
import {
  type Candidates,
  LEXICAL_BATCH,
  type Question,
  rankCandidates,
  type SemanticHit,
} from './candidates';
import type { FitSubject } from './ranking/fit-constraints';

export type ChannelFinder = Pick<LibraryService, 'search' | 'channel'>;

export type ChannelQuestion = Question & {
  preferences: Preferences;
  isCurated: boolean;
  isLanguageOnly: boolean;
};

export async function channelHits(
  library: ChannelFinder,
  question: ChannelQuestion,
): Promise<SemanticHit<DecoratedChannel>[]> {
  const { texts, nearest, preferences, isCurated, isLanguageOnly } = question;
  const [found, lookedUp] = await Promise.all([
    Promise.all(texts.map((text) => library.search(text, LEXICAL_BATCH))),
    Promise.all(nearest.slice(0, LEXICAL_BATCH).map(({ id }) => library.channel(id))),
  ]);
  const isPreferred = ({ language }: DecoratedChannel) => preferences.preferredLanguages.includes(language);
  const byName = found.flat().map(({ channel }) => channel);
  // A lookup by id applies no language filter, unlike the search by name.
  const byMeaning = lookedUp
    .filter((channel) => channel !== null)
    .filter((channel) => !preferences.hideOtherLanguages || isPreferred(channel));

  const candidates: Candidates<DecoratedChannel> = new Map();
  // A channel found both ways gets one entry, since the map is keyed by id.
  for (const channel of [...byName, ...byMeaning]) {
    if (isCurated && channel.adult) continue;
    if (!isLanguageOnly || isPreferred(channel))
      candidates.set(channel.id, { item: channel, subject: channelSubject(channel) });
  }
  // The names' ids are passed unfiltered and can repeat or point to a channel left out above, so
  // the map has to decide what is shown.
  return rankCandidates(
    question,
    candidates,
    byName.map(({ id }) => id),
  );
}

function channelSubject({ category }: DecoratedChannel): FitSubject {
  // A channel has no year or length, so only its category can speak for it, as a genre.
  return {
    kind: 'channel',
    year: null,
    durationMin: null,
    genres: [categoryLabel(category)],
    audioLanguages: [],
  };
}
