import type { HomeFeed } from '@/core/home';
import type { HomeCounts } from '@/features/seasons';

export function countsOf({ modules }: Pick<HomeFeed, 'modules'>): HomeCounts {
  const counts = { resumes: 0, tonight: 0, matches: 0 };
  for (const module of modules) {
    if (module.kind === 'continueWatching') counts.resumes = module.items.length;
    if (module.kind === 'tonight') counts.tonight = module.picks.length;
    if (module.kind === 'matchNight') counts.matches = module.events.length;
  }
  return counts;
}
