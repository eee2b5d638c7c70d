import type { HomeFeed } from '@/core/home';
import { isTonight } from '@/core/time-axis';
import type { HomeCounts } from '@/features/seasons';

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
