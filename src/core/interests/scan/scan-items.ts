import { compareFrench, forEachSliced, noYield, type TimeSlicer } from '@/core/base';
import { type InterestMatch, matchInterests } from '@/core/interests/rules/match-interest';
import { isPreferredLanguage, languagePosition } from '@/core/library';
import type { Interest } from '@/core/store';
import { type AiringGroup, groupAirings, subjectOfGroup } from './airing-groups';
import type { Airing } from './airings';

/** A group of airings and the interest it serves best. Members in the preferred languages come first. */
export type ScanItem = Omit<AiringGroup, 'event'> & {
  interest: Interest;
  match: InterestMatch;
  adult: boolean;
};

/** The best first. */
export async function scanItems(
  interests: readonly Interest[],
  airings: readonly Airing[],
  preferredLanguages: readonly string[],
  slicer: TimeSlicer = noYield,
): Promise<ScanItem[]> {
  if (interests.length === 0) return [];
  const adultInterests = interests.filter(({ adult }) => adult);
  const isPreferred = ({ channel }: Airing) => isPreferredLanguage(channel.language, preferredLanguages);
  const languageRank = ({ channel }: Airing) => languagePosition(channel.language, preferredLanguages);

  const items: ScanItem[] = [];
  await forEachSliced(await groupAirings(airings, slicer), slicer, (group) => {
    if (!group.members.some(isPreferred)) return;
    const subject = subjectOfGroup(group);
    const [match] = matchInterests(subject.adultChannel ? adultInterests : interests, subject);
    const interest = match && interests.find(({ id }) => id === match.interestId);
    if (!interest) return;
    const { key, title, start, end } = group;
    const members = group.members.sort((a, b) => languageRank(a) - languageRank(b));
    items.push({ key, title, start, end, members, interest, match, adult: interest.adult });
  });
  return items.sort(bestFirst);
}

export function capPerInterest(items: readonly ScanItem[], perInterest: number, total: number): ScanItem[] {
  const taken: ScanItem[] = [];
  const counts = new Map<string, number>();
  for (const item of [...items].sort(bestFirst)) {
    if (taken.length >= total) break;
    const count = counts.get(item.interest.id) ?? 0;
    if (count < perInterest) taken.push(item);
    counts.set(item.interest.id, count + 1);
  }
  return taken;
}

function bestFirst(a: ScanItem, b: ScanItem): number {
  return b.match.score - a.match.score || a.start - b.start || compareFrench(a.title, b.title);
}
