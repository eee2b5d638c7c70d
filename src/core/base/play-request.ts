/** The source of every downloaded file. */
export const LOCAL_SOURCE_ID = 'ivro.local';
/** Followed by the item's id, it forms the variant id of a downloaded file. */
export const LOCAL_VARIANT_PREFIX = 'dl:';

export type PlayItem = {
  /** A catch-up programme is played as a film. */
  kind: 'live' | 'movie' | 'series-episode';
  id: string;
  title: string;
  subtitle: string | null;
  artworkUrl: string | null;
  /** Whether the adult lock hides it. */
  adult?: boolean;
};

export type PlayVariant = {
  id: string;
  /** The source whose stored credentials are filled into the locator. */
  sourceId: string;
  locator: string;
  headers: Record<string, string> | null;
  label: string;
  /** A recording with an end, even when it is served as HLS or MPEG-TS. */
  seekable?: boolean;
};

export type PlayRequest = {
  item: PlayItem;
  /** Best first: the order is the failover order. */
  variants: readonly PlayVariant[];
  startAtMs?: number;
  /** The version that the user picked. It also comes before a downloaded one. */
  chosenVariantId?: string;
};
