import type { HomeFeed } from '@/core/home';
import type { HomeCounts } from '@/features/seasons';

const EVENING_FROM_HOUR = 17;
const NIGHT_UNTIL_HOUR = 5;

/** The feed also holds the matches of the next day and, after midnight, the programmes of the coming evening. */
export function countsOf({ modules }: Pick<HomeFeed, 'modules'>, now: number): HomeCounts {
  const counts = { resumes: 0, tonight: 0, matches: 0 };
  for (const module of modules) {
    if (module.kind === 'continueWatching') counts.resumes = module.items.length;
    if (module.kind === 'tonight')
      counts.tonight = module.picks.filter(({ program }) => isTonight(program.start, now)).length;
    if (module.kind === 'matchNight')
      counts.matches = module.events.filter(({ start }) => isTonight(start, now)).length;
  }
  return counts;
}

/** What has begun already is of tonight once the evening has come. */
function isTonight(start: number, now: number): boolean {
  const isNight = new Date(now).getHours() < NIGHT_UNTIL_HOUR;
  const evening = new Date(now).setHours(isNight ? EVENING_FROM_HOUR - 24 : EVENING_FROM_HOUR, 0, 0, 0);
  const morning = new Date(evening).setHours(24 + NIGHT_UNTIL_HOUR, 0, 0, 0);
  return Math.max(start, now) >= evening && start < morning;
}
