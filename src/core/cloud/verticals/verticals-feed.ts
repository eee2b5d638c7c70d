/*
 * Checks an untyped payload of tech stories and deals and rebuilds it as a VerticalsFeed. As long
 * as the envelope is valid, a bad entry is left out without harming the others. Required fields
 * decide whether an entry is kept, and optional ones become null or a default. The two small
 * functions between the parser and its readers select among stories that have already been parsed.
 */
import { DAY_MS, isFiniteNumber, isRecord, readEntries } from '@/core/base';
import {
  MAX_NAME_LENGTH,
  MAX_TITLE_LENGTH,
  positiveNumber,
  safeLink,
  textWithin,
} from '@/core/cloud/feeds/feed-fields';
import type { Feed } from '@/core/cloud/feeds/worker-reader';
import { readStory, type Story } from '@/core/cloud/news/news-feed';

const TECH_OF_THE_DAY = 3;
export const DEFAULT_CURRENCY = 'EUR';
const MAX_ITEMS = 80;
const CURRENCY_CODE = /^[A-Z]{3}$/;

export type TechStory = Story & {
  image: string | null;
  updatedAt: number;
  /** Announces a product launch. */
  launch: boolean;
  /** Comes from the maker's own newsroom. */
  newsroom: boolean;
};

export type Deal = {
  key: string;
  title: string;
  url: string;
  image: string | null;
  price: number | null;
  oldPrice: number | null;
  discountPct: number | null;
  /** The community's rating, in degrees. */
  heat: number | null;
  merchant: string | null;
  source: { id: string; name: string };
  at: number;
};

export type VerticalsFeed = Feed & {
  generatedAt: number;
  tech: TechStory[];
  deals: Deal[];
  currency: string;
};

export function parseVerticalsPayload(value: unknown, fetchedAt: number): VerticalsFeed | null {
  if (!isRecord(value)) return null;
  const { tech, deals, dealsCurrency: code } = value;
  const generatedAt = positiveNumber(value.generatedAt);
  // One list is enough; the other is then read as empty. A generatedAt of 0 is refused, as is a
  // missing one.
  if (!generatedAt || !(Array.isArray(tech) || Array.isArray(deals))) return null;
  // The currency code must be three capitals: 'gbp' isn't corrected but replaced by EUR.
  return {
    generatedAt,
    fetchedAt,
    tech: readEntries(tech, readTechStory, MAX_ITEMS),
    deals: readEntries(deals, readDeal, MAX_ITEMS),
    currency: typeof code === 'string' && CURRENCY_CODE.test(code) ? code : DEFAULT_CURRENCY,
    stale: false,
  };
}

export function isOutToday({ launch, at }: Pick<TechStory, 'launch' | 'at'>, now: number): boolean {
  // Only age is limited, so a launch dated ahead of `now` counts as out today as well.
  return launch && now - at <= DAY_MS;
}

export function techOfTheDay(stories: readonly TechStory[], count = TECH_OF_THE_DAY): TechStory[] {
  // Filtering comes before the cut, so a story without a picture doesn't use up one of the three
  // places.
  return stories.filter(({ image }) => image !== null).slice(0, count);
}

function readTechStory(entry: Record<string, unknown>): TechStory | null {
  const story = readStory(entry);
  if (!story) return null;
  // A refused image link only sets the image to null and the story stays. Without a usable update
  // time, the story's own date serves.
  return {
    ...story,
    image: safeLink(entry.image),
    updatedAt: positiveNumber(entry.updatedAt) ?? story.at,
    launch: entry.launch === true,
    newsroom: entry.newsroom === true,
  };
}

function readDeal(entry: Record<string, unknown>): Deal | null {
  const key = textWithin(entry.key, MAX_NAME_LENGTH);
  const title = textWithin(entry.title, MAX_TITLE_LENGTH);
  const url = safeLink(entry.url);
  const source = readDealSource(entry.source);
  const at = positiveNumber(entry.at);
  // These five identify, show, link and date a deal; without any one of them the entry is dropped.
  if (!key || !title || !url || !source || !at) return null;
  // The limit of 100 applies before rounding: 99.6 is kept and becomes 100, while 100 itself
  // becomes null.
  const discount = positiveNumber(entry.discountPct);
  // Heat may be zero or negative, so it is only checked for being finite: -12.5 rounds to -12.
  // Prices must be positive, so a price of 0 reads as unknown.
  return {
    key,
    title,
    url,
    image: safeLink(entry.image),
    price: positiveNumber(entry.price),
    oldPrice: positiveNumber(entry.oldPrice),
    discountPct: discount && discount < 100 ? Math.round(discount) : null,
    heat: isFiniteNumber(entry.heat) ? Math.round(entry.heat) : null,
    merchant: textWithin(entry.merchant, MAX_NAME_LENGTH) || null,
    source,
    at,
  };
}

function readDealSource(value: unknown): Deal['source'] | null {
  if (!isRecord(value)) return null;
  const id = textWithin(value.id, MAX_NAME_LENGTH);
  const name = textWithin(value.name, MAX_NAME_LENGTH);
  // A source lacking its id or name is null, which makes readDeal drop the whole deal.
  return id && name ? { id, name } : null;
}
