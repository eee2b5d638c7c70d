import { localHour } from '@/core/base';
import type { FeaturedSlide, HomeModule } from '@/core/home';
import type { Poster } from '@/core/vod';

const EVENING_FROM_HOUR = 17;
const SERVICES_AFTER_MODULES = 3;

/** The featured module feeds the hero, and has no place in the list. */
export type ListedModule = Exclude<HomeModule, { kind: 'featured' }>;

export type HomeBlock =
  { key: string; module: ListedModule; isFirst: boolean } | { key: 'ideas' | 'services'; module?: never };

export function isEvening(now: number): boolean {
  return localHour(now) >= EVENING_FROM_HOUR;
}

/** The modules in the feed's order, with the page's own blocks between them. */
export function homeBlocks(modules: readonly HomeModule[]): HomeBlock[] {
  const listed = modules
    .filter((module) => module.kind !== 'featured')
    .map((module, at) => ({ key: keyOf(module, at), module, isFirst: at === 0 }));
  const [first, ...next] = listed.slice(0, SERVICES_AFTER_MODULES);
  if (!first) return [{ key: 'services' }];
  return [first, { key: 'ideas' }, ...next, { key: 'services' }, ...listed.slice(SERVICES_AFTER_MODULES)];
}

/** A section starts afresh when it moves, except the news: that would close the article being read. */
function keyOf({ kind }: ListedModule, at: number): string {
  return kind === 'news' ? kind : `${kind}-${at}`;
}

export function heroCandidates(modules: readonly HomeModule[]): {
  featured: FeaturedSlide[];
  pool: Poster[];
} {
  return { featured: modules.flatMap(featuredSlides), pool: modules.flatMap(suggestedWorks) };
}

function featuredSlides(module: HomeModule): FeaturedSlide[] {
  if (module.kind !== 'featured') return [];
  return module.slides.length > 0 ? module.slides : [{ item: module.item, play: module.play }];
}

function suggestedWorks(module: HomeModule): Poster[] {
  const { kind } = module;
  return kind === 'moviesForYou' || kind === 'recentlyAdded' || kind === 'because' ? module.items : [];
}
