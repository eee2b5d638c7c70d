/*
 * Builds the French lines of the news screen from feed data: source lists, attributions, meta
 * lines and freshness. It keeps no state, and the functions that write an age take the current
 * time as an argument, so one render can use one clock. Optional parts drop out together with
 * their separator. storiesForTab writes no text but picks the stories that a tab shows.
 */
import { compareFrench, dottedLine, groupBy, joinWithEt, withDe } from '@/core/base';
import type { NewsFeed, NewsStory, SocialPost, WorldAlert } from '@/core/cloud';
import { plural, relativeTime } from '@/ui';

export const LIVE_CHIP = 'EN DIRECT';
export const ALERT_CHIP = 'ALERTE';

export const NEWS_ALERTS_HINT =
  'Sans service de notification à distance, Ivro ne peut prévenir que lorsqu’il est ouvert, ou juste après son ouverture : il regarde les actus toutes les 5 minutes au plus, même pendant la lecture.';

const MAX_NAMED_SOURCES = 2;
const MAX_NEWSROOMS = 8;
const MAX_HANDLES = 6;

const LEVEL_LABELS = {
  red: 'Alerte rouge',
  orange: 'Alerte orange',
  yellow: 'Alerte jaune',
  green: 'Alerte verte',
};

export function sourcesLabel(sources: readonly { name: string }[]): string {
  const names = sources.slice(0, MAX_NAMED_SOURCES).map(({ name }) => name);
  // Counts what the cut left out: sources A, B and C give "A · B · +1", A and B give "A · B", and
  // an empty list gives an empty string.
  const others = sources.length - names.length;
  return [...names, ...(others > 0 ? [`+${others}`] : [])].join(' · ');
}

/** The most quoted first. */
export function newsroomNames({ stories }: NewsFeed): string[] {
  const quotes = groupBy(
    stories.flatMap(({ sources }) => sources),
    ({ name }) => name,
  );
  // A newsroom ranks by its number of entries across the stories, with ties in French alphabetical
  // order so that the cut at eight does not depend on feed order.
  return [...quotes]
    .sort(([a, ofA], [b, ofB]) => ofB.length - ofA.length || compareFrench(a, b))
    .slice(0, MAX_NEWSROOMS)
    .map(([name]) => name);
}

export function newsAttribution(feed: NewsFeed): string {
  // With no stories the joined names are empty, and the sentence then starts with "Titres et
  // extraits" alone.
  const names = joinWithEt(newsroomNames(feed));
  const translated = feed.stories.some((story) => story.translated) ? ' (certains traduits en français)' : '';
  return `Titres et extraits${names && ` ${withDe(names)}`}${translated}. Posts publics de rédactions sur Bluesky, liens partagés sur Mastodon, alertes USGS et GDACS. Chaque article s’ouvre chez son éditeur, sans quitter Ivro.`;
}

function alertLevelLabel(level: WorldAlert['level']): string | null {
  return level && LEVEL_LABELS[level];
}

export function alertMeta({ level, source }: WorldAlert): string {
  return dottedLine(alertLevelLabel(level), source);
}

export function postMeta(
  { network, engagement, at }: Pick<SocialPost, 'network' | 'engagement' | 'at'>,
  now: number,
): string {
  // Engagement counts sharing accounts here but reactions on Bluesky, and only the Bluesky line
  // uses the post's date.
  if (network === 'mastodon')
    return `Mastodon · partagé par ${plural(engagement, 'compte', 'comptes')} aujourd’hui`;
  const reactions = engagement > 0 ? ` · ${plural(engagement, 'réaction', 'réactions')}` : '';
  return `Bluesky · ${relativeTime(at, now)}${reactions}`;
}

export function handlesLine(posts: readonly Pick<SocialPost, 'handle'>[]): string {
  return [...new Set(posts.map(({ handle }) => handle.replace(/^@/, '')))].slice(0, MAX_HANDLES).join(', ');
}

export function storiesForTab({ stories }: NewsFeed, tab: string): NewsStory[] {
  // Returns the feed's own array, not a copy, so callers must not change it.
  if (tab === 'une') return stories;
  return tab === 'monde' || tab === 'sport' ? stories.filter(({ topics }) => topics.includes(tab)) : [];
}

export function feedFreshness({ stale, generatedAt }: NewsFeed, now: number): string {
  return `${stale ? 'Hors ligne · dernière mise à jour' : 'Mis à jour'} ${relativeTime(generatedAt, now)}`;
}
