import { channelDeepLink, DEEP_LINK_SCHEME } from '@/state';

export const LINKED_CHANNELS = 2;

const EXAMPLE_CHANNEL = { name: 'Canal+ Sport' };

const FIXED_LINKS = Object.entries({
  'Reprends Ivro': 'reprendre',
  'Ouvre le direct': 'direct',
  'Mes envies': 'envies',
  'Les actus': 'actus',
  'Les scores': 'scores',
  'Mon année Ivro': 'annee',
}).map(([phrase, path]) => ({ phrase, url: `${DEEP_LINK_SCHEME}://${path}` }));

export type ShortcutLink = { phrase: string; url: string };

export function shortcutLinks(channels: readonly { name: string }[]): ShortcutLink[] {
  const named = channels.length > 0 ? channels.slice(0, LINKED_CHANNELS) : [EXAMPLE_CHANNEL];
  return [
    ...named.map(({ name }) => ({ phrase: `Mets ${name}`, url: channelDeepLink(name) })),
    ...FIXED_LINKS,
  ];
}
