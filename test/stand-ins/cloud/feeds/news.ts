/*
 * Builds two feed documents, the news and the tech stories with deals, from fixed lists and the
 * time it is given. Each list goes through `rotate`, which gives an item its date and turn;
 * `story` then shapes it, and `newsStory` and `verticalsDocument` add their own fields. `post`
 * reshapes the ordinary stories for the social list. Nothing is kept between calls: ids and keys
 * stay the same across requests because they come from the turn.
 */
import { pictureUrl } from '@test/stand-ins/cloud/web/pictures';
import { pageUrl, SITES, type SiteName, slugOf } from '@test/stand-ins/cloud/web/sites';
import { Dice } from '@test/stand-ins/random';
import { HOUR_MS, MINUTE_MS } from '@/core/base';
import { DEALS } from './deals';
import { BREAKING_STORIES, type NewsText, REGIONAL_STORIES, STORIES, type StoryText } from './news-stories';
import { type Published, rotate } from './rotation';
import { TECH_STORIES } from './tech-stories';
import { WORLD_ALERTS } from './world-alerts';

/** Short enough for the breaking story of the moment to be less than an hour old. */
const BREAKING_STEP_MS = 45 * MINUTE_MS;

const ENGLISH_SITES: readonly SiteName[] = ['wire', 'circuit'];
/**
 * An edition that is missing here gets no currency and so an empty list of deals.
 */
const DEAL_CURRENCIES = new Map(
  Object.entries({ fr: 'EUR', de: 'EUR', es: 'EUR', na: 'CAD', 'ca-en': 'CAD', us: 'USD', gb: 'GBP' }),
);

/** One story is always breaking, and it comes first. */
export function newsDocument(edition: string, now: number) {
  const regional = REGIONAL_STORIES.get(edition);
  const stories = rotate(STORIES, 24 * MINUTE_MS, now);
  // A lone regional story leads the ordinary ones whatever its date, and returns with a new turn
  // every two hours.
  const ordinary = [...rotate(regional ? [regional] : [], 2 * HOUR_MS, now), ...stories];
  return {
    generatedAt: now - (now % (2 * MINUTE_MS)),
    stories: [
      ...rotate(BREAKING_STORIES, BREAKING_STEP_MS, now)
        .slice(0, 1)
        .map((story) => newsStory(story, true)),
      ...ordinary.map((story) => newsStory(story, false)),
    ],
    social: stories.filter(({ turn }) => turn % 2 === 0).map(post),
    alerts: rotate(WORLD_ALERTS, 4 * HOUR_MS, now).map(({ item, at, turn }) => ({
      ...item,
      id: `${item.kind}-${turn}`,
      at,
      url: pageUrl('vigie', item.title),
      breaking: false,
    })),
  };
}

export function verticalsDocument(edition: string, now: number) {
  const dealsCurrency = DEAL_CURRENCIES.get(edition);
  // The price comparison needs both prices: 30 instead of 40 gives 100 * (1 - 0.75) = 25 percent.
  return {
    generatedAt: now - (now % (2 * MINUTE_MS)),
    tech: rotate(TECH_STORIES, 80 * MINUTE_MS, now).map((published) => ({
      ...story(published),
      launch: published.item.isLaunch === true,
      newsroom: published.item.sites[0] === 'altair',
    })),
    deals: rotate(dealsCurrency ? DEALS : [], 28 * MINUTE_MS, now).map(
      ({ item: { motif, ...deal }, at, turn }) => ({
        ...deal,
        key: `deal-${turn}`,
        url: pageUrl('filons', deal.title),
        image: motif && pictureUrl(motif, deal.title, 'packshot'),
        discountPct: deal.price && deal.oldPrice && 100 * (1 - deal.price / deal.oldPrice),
        source: { id: SITES.filons.id, name: SITES.filons.name },
        at,
      }),
    ),
    dealsCurrency,
  };
}

/**
 * The turn ends the key because the same title comes back after a full cycle. The first site
 * decides the link and whether the story counts as translated.
 */
function story({ item: { title, summary, sites, motif }, at, turn }: Published<StoryText>) {
  return {
    key: `${slugOf(title).slice(0, 40)}-${turn}`,
    title,
    summary,
    url: pageUrl(sites[0], title),
    image: motif && pictureUrl(motif, title),
    sources: sites.map((name) => ({ id: SITES[name].id, name: SITES[name].name, url: pageUrl(name, title) })),
    at,
    updatedAt: at,
    translated: ENGLISH_SITES.includes(sites[0]),
  };
}

function newsStory(published: Published<NewsText>, breaking: boolean) {
  return { ...story(published), topics: [published.item.topic], breaking };
}

function post({ item: { title, summary, sites }, at, turn }: Published<NewsText>) {
  const { name, host } = SITES[sites[0]];
  // Seeded by the turn, the draws repeat on each request; their order matters, since the network
  // is drawn before the engagement.
  const dice = new Dice(turn);
  const isBluesky = dice.chance(0.65);
  return {
    network: isBluesky ? 'bluesky' : 'mastodon',
    id: `post-${turn}`,
    handle: host.replace('www.', ''),
    name,
    text: isBluesky ? `${title}. ${summary}` : title,
    url: pageUrl(sites[0], title),
    at,
    engagement: isBluesky ? dice.whole(40, 2400) : dice.whole(12, 180),
  };
}
