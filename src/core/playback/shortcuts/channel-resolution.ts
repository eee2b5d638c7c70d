import type { ChannelHit, DecoratedChannel } from '@/core/library';

const SPOKEN_COMMAND =
  /^(?:(?:mets?|mettre|lance|ouvre|regarder?|joue)\s+)?(?:(?:la\s+)?cha[iî]ne\s+|sur\s+)?/i;
const SPOKEN_PLUS = /\s+plus(?![\p{L}\p{N}])/giu;

export type ChannelResolution =
  { kind: 'channel'; channel: DecoratedChannel } | { kind: 'search'; query: string };

type ChannelLookup = {
  byId(id: string): Promise<DecoratedChannel | null>;
  /** Best first. */
  search(text: string): Promise<ChannelHit[]>;
};

/** The channel that an id, or a spoken or typed name, means. A text that names none becomes a search. */
export async function resolveChannel(
  text: string,
  { byId, search }: ChannelLookup,
): Promise<ChannelResolution> {
  const query = text.trim();
  if (!query) return { kind: 'search', query };
  const channel = await byId(query);
  if (channel) return { kind: 'channel', channel };
  for (const variant of spokenVariants(query)) {
    const hit = (await search(variant)).find(({ reason }) => reason !== 'category');
    if (hit) return { kind: 'channel', channel: hit.channel };
  }
  return { kind: 'search', query };
}

/** The text as it came, since a channel's name may begin like a command; then the bare name. */
export function spokenVariants(text: string): string[] {
  const spoken = text.trim();
  const name = spoken.replace(SPOKEN_COMMAND, '').replace(SPOKEN_PLUS, '+').trim();
  return name && name !== spoken ? [spoken, name] : [spoken];
}
