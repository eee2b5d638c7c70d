import { compareFrench, forEachSliced, groupBy, noYield, type TimeSlicer } from '@/core/base';
import type { InterestMatch } from '@/core/interests/rules/match-interest';
import { isPreferredLanguage, languagePosition } from '@/core/library';
import type { Interest } from '@/core/store';
import { type AiringGroup, groupAirings, programmeOfGroup } from './airing-groups';
import type { Airing } from './airings';
import { MatchMemo } from './match-memo';

/** A group of airings and the interest it serves best. Members in the preferred languages come first. */
export type ScanItem = Omit<AiringGroup, 'event'> & {
  interest: Interest;
  match: InterestMatch;
  adult: boolean;
};

/** The best first. What airs on an adult channel only serves adult interests. */
export async function scanItems(
  interests: readonly Interest[],
  airings: readonly Airing[],
  preferredLanguages: readonly string[],
  { slicer = noYield, memo = new MatchMemo() }: { slicer?: TimeSlicer; memo?: MatchMemo } = {},
): Promise<ScanItem[]> {
  if (interests.length === 0) return [];
  const isPreferred = ({ channel }: Airing) => isPreferredLanguage(channel.language, preferredLanguages);
  const languageRank = ({ channel }: Airing) => languagePosition(channel.language, preferredLanguages);
  const groups = await groupAirings(airings, slicer);
  const bestMatch = await memo.matcherFor(interests);

  const items: ScanItem[] = [];
  await forEachSliced(groups, slicer, (group) => {
    const match = group.members.some(isPreferred) ? bestMatch(programmeOfGroup(group)) : null;
    const interest = match && interests.find(({ id }) => id === match.interestId);
    if (!interest) return;
    const { key, title, start, end } = group;
    const members = group.members.sort((a, b) => languageRank(a) - languageRank(b));
    items.push({ key, title, start, end, members, interest, match, adult: interest.adult });
  });
  return bestFirst(items, slicer);
}

/** The items come best first, as the scan gives them. */
export function capPerInterest(items: readonly ScanItem[], perInterest: number, total: number): ScanItem[] {
  const taken: ScanItem[] = [];
  const counts = new Map<string, number>();
  for (const item of items) {
    if (taken.length >= total) break;
    const count = counts.get(item.interest.id) ?? 0;
    if (count < perInterest) taken.push(item);
    counts.set(item.interest.id, count + 1);
  }
  return taken;
}

/**
 * Sorts by score, start and title. A genre finds thousands of items and titles are slow to compare, so each
 * group of ties is sorted separately.
 */
async function bestFirst(items: ScanItem[], slicer: TimeSlicer): Promise<ScanItem[]> {
  items.sort((a, b) => b.match.score - a.match.score || a.start - b.start);
  const ties = [...groupBy(items, ({ match, start }) => `${match.score}@${start}`).values()];
  await forEachSliced(ties, slicer, (tie) => tie.sort((a, b) => compareFrench(a.title, b.title)));
  return ties.flat();
}
