/** What a provider offers. Lists are read item by item, by an index from 0; an item's id is its index plus 1. */
export interface Offer {
  readonly counts: { live: number; films: number; series: number; episodes: number };
  readonly channelCount: number;
  /** Live streams never end and films last half an hour; otherwise everything is a clip of twenty seconds. */
  readonly hasLongMedia: boolean;
  live(index: number): LiveItem;
  film(index: number): Film;
  series(index: number): Work;
  episodes(seriesIndex: number): Episode[];
  guide(size: GuideSize, now: number): Iterable<GuideChannel>;
  /** What the panel tells of one stream: its next programmes, or without a limit all that it knows. */
  listings(liveIndex: number, limit: number | null, now: number): Iterable<Programme>;
}

export type Theme =
  'general' | 'news' | 'sport' | 'cinema' | 'series' | 'kids' | 'discovery' | 'music' | 'adult';

type Item = {
  id: number;
  /** As the provider lists it, with its prefixes and tags. */
  name: string;
  /** As its picture has it. */
  title: string;
  group: string;
  /** A missing picture has no address; a broken one's answers 404. */
  picture: 'drawn' | 'missing' | 'broken';
};

type Stream = { extension: string; isDead?: boolean };

export type LiveItem = Item & Stream & { tvgId: string; theme: Theme; archiveDays: number; number?: number };

export type Story = {
  title: string;
  plot: string;
  tagline: string;
  /** Out of 5; 0 when there is none. */
  rating: number;
  /** Of the film, or of one episode; 0 when it isn't told. */
  minutes: number;
  director: string;
  cast: string[];
};

export type Work = Item & Story & { genre: string; year: number; addedAt: number; audio: string };

export type Film = Work & Stream;

export type Episode = {
  id: number;
  season: number;
  episode: number;
  extension: string;
  title: string;
  seconds: number;
  plot?: string;
  addedAt?: number;
};

/** The sample's guide spans a fixed time, whatever `programmesPerChannel` says. */
export type GuideSize = { channels: number; programmesPerChannel: number };

export type GuideChannel = { tvgId: string; name: string; programmes(): Iterable<Programme> };

export type Programme = { start: number; stop: number; title: string; category: string; description: string };
