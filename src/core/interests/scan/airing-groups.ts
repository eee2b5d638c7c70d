import { forEachSliced, type TimeSlicer, wholeWords } from '@/core/base';
import { EVENT_START_TOLERANCE_MS, findSportEvents, parseMatchup } from '@/core/clubs';
import { matchupsOf, type SubjectEvent, type SubjectProgramme } from '@/core/interests/rules/subject';
import type { Airing } from './airings';
import { showKeyOf, TEAM_SPORTS } from './show-name';

/** Only under such a name is a description searched for its match, which takes a while. */
const TEAM_SPORT = wholeWords(
  TEAM_SPORTS,
  'ligue|league|liga|bundesliga|championnat|coupe|top 14|pro d2|nba',
);

/** One match or one showing of a show, over all the channels that air it. */
export type AiringGroup = {
  key: string;
  title: string;
  start: number;
  end: number;
  /** At most one for each channel. */
  members: Airing[];
  event?: SubjectEvent;
};

/** The sport events, then the runs of everything else. */
export async function groupAirings(airings: readonly Airing[], slicer: TimeSlicer): Promise<AiringGroup[]> {
  const events = await findSportEvents(airings, slicer);
  const inEvents = new Set(events.flatMap(({ members }) => members));
  const byName = new Map<string, Airing[]>();
  await forEachSliced(airings, slicer, (airing) => {
    if (airing.end <= airing.start || inEvents.has(airing)) return;
    const nameKey = nameKeyOf(airing) + (airing.channel.adult ? '#adult' : '');
    const sameName = byName.get(nameKey);
    if (sameName) sameName.push(airing);
    else byName.set(nameKey, [airing]);
  });

  const groups: AiringGroup[] = events.map((event) => ({ ...event, event }));
  await forEachSliced(byName, slicer, ([nameKey, showings]) => groups.push(...showRuns(nameKey, showings)));
  return groups;
}

export function programmeOfGroup({ title, members, event }: AiringGroup): SubjectProgramme {
  return {
    title,
    description: members.find(({ description }) => description)?.description,
    category: members.find(({ category }) => category)?.category,
    adultChannel: members.some(({ channel }) => channel.adult),
    event,
  };
}

/**
 * Matches come here too: reruns, and those that only a category on one channel announces. By the names of
 * shows, "Ligue 1 : PSG - OM" and "Ligue 1 : Lens - Lille" would both be "Ligue 1".
 */
function nameKeyOf(airing: Airing): string {
  const matchup = parseMatchup(airing.title, airing.category);
  if (matchup) return `${matchup.home.key}|${matchup.away.key}`;
  const name = showKeyOf(airing.title);
  // In some guides, every match of an evening is "Football : Ligue 1", and only the descriptions name the teams.
  const [described] = TEAM_SPORT.test(name) ? matchupsOf(airing) : [];
  return described ? `${name} ${described.homeKey}|${described.awayKey}` : name;
}

/** A run starts with its first airing, and takes those that follow within the tolerance. */
function showRuns(nameKey: string, showings: Airing[]): AiringGroup[] {
  const runs: AiringGroup[] = [];
  // The channels of the last run. A placeholder title can be on thousands of channels at once.
  const channelIds = new Set<string>();
  for (const airing of showings.sort((a, b) => a.start - b.start)) {
    const { channelId, title, start, end } = airing;
    const run = runs.at(-1);
    if (!run || start - run.start > EVENT_START_TOLERANCE_MS) {
      runs.push({ key: `p:${nameKey}@${start}`, title, start, end, members: [airing] });
      channelIds.clear();
    } else if (!channelIds.has(channelId)) {
      run.members.push(airing);
      run.end = Math.max(run.end, end);
    }
    channelIds.add(channelId);
  }
  return runs;
}
