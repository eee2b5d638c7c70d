/*
 * Finds the channels that show a given match, from two sources: the guide's event for it, and the
 * current or next programme of each channel. Both lists are merged by channel id, guide first, and
 * then regrouped so that preferred languages lead. Within each language group the earlier order is
 * kept.
 */
import { compareFrench, isOnAir, type LiveMatch, uniqueBy } from '@/core/base';
import {
  type DecoratedChannel,
  findLiveMatch,
  isPreferredLanguage,
  linkProgramme,
  type MatchNightEvent,
} from '@/core/library';
import type { Program } from '@/core/store';

export type EveningChannel = {
  channel: DecoratedChannel;
  /** "guide": it carries the guide's event for the match. "programme": its current or next programme is the match. */
  via: 'guide' | 'programme';
  /**
   * Judged by the programme's times against the guide's `now`, so a channel whose next programme
   * is the match is listed without being on air.
   */
  airing: boolean;
  inLanguage: boolean;
};

export type EveningGuide = {
  now: number;
  events: readonly Pick<MatchNightEvent, 'home' | 'away' | 'start' | 'sport' | 'channels'>[];
  channels: readonly DecoratedChannel[];
  preferredLanguages?: readonly string[];
  showOtherLanguages?: boolean;
};

export function channelsForEvening(
  match: LiveMatch,
  { now, events, channels, preferredLanguages = [], showOtherLanguages = true }: EveningGuide,
): EveningChannel[] {
  const isOn = (programme: Program | undefined) => !!programme && isOnAir(programme, now);
  // `findLiveMatch` gets a list of just this match, which turns the search into a yes or no per
  // event.
  const event = events.find(({ home, away, start, sport }) =>
    findLiveMatch({ home, away, start, sport }, [match]),
  );
  // A guide channel is kept even if neither of its programmes can be linked to the match; it then
  // counts as not airing.
  const ofEvent = (event?.channels ?? []).map((channel) => ({
    channel,
    via: 'guide' as const,
    airing: isOn(programmeShowing(match, channel)),
  }));
  // Here a linked programme is required. Channels on air come first, then names in French order;
  // the guide's channels keep their own order.
  const ofProgrammes = channels
    .flatMap((channel) => {
      const programme = programmeShowing(match, channel);
      return programme ? { channel, via: 'programme' as const, airing: isOn(programme) } : [];
    })
    .sort((a, b) => Number(b.airing) - Number(a.airing) || compareFrench(a.channel.name, b.channel.name));
  const entries = uniqueBy([...ofEvent, ...ofProgrammes], ({ channel }) => channel.id);
  return arrangeByLanguage(entries, preferredLanguages, showOtherLanguages);
}

/** Marks the entries in a preferred language and puts them first. Without a preference, all are. */
export function arrangeByLanguage<Entry extends { channel: Pick<DecoratedChannel, 'language'> }>(
  entries: readonly Entry[],
  preferredLanguages: readonly string[],
  showOthers: boolean,
): (Entry & { inLanguage: boolean })[] {
  const marked = entries.map((entry) => ({
    ...entry,
    inLanguage: isPreferredLanguage(entry.channel.language, preferredLanguages),
  }));
  // With `showOthers` off, channels in other languages are removed, not just moved down, so the
  // result may be empty.
  const others = showOthers ? marked.filter(({ inLanguage }) => !inLanguage) : [];
  return [...marked.filter(({ inLanguage }) => inLanguage), ...others];
}

function programmeShowing(match: LiveMatch, { now, next }: DecoratedChannel): Program | undefined {
  // The current programme is tried before the next, so it wins when both are linked to the match.
  return [now, next]
    .filter((programme) => programme !== null)
    .find((programme) => linkProgramme(programme, [match]));
}
