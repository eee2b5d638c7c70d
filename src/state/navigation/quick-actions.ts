/*
 * Builds the list of shortcuts in order of importance, from resuming down to the news, then cuts
 * it to the caller's limit and turns each target into a link.
 */
import { clamp, uniqueBy } from '@/core/base';
import type { QuickAction } from '@/platform';
import { type DeepLinkTarget, routeForTarget } from './deep-links';

export const MAX_QUICK_ACTIONS = 6;
export const QUICK_ACTION_CHANNELS = 2;

type Entry = { id: string; title: string; subtitle?: string; target: DeepLinkTarget };

/** What a long press on the app's icon offers. */
export function composeQuickActions(input: {
  channels: readonly { id: string; name: string }[];
  max: number;
}): QuickAction[] {
  // Repeated ids go before the cut: a, a, b, c gives a and b, not a alone.
  const channels = uniqueBy(input.channels, ({ id }) => id).slice(0, QUICK_ACTION_CHANNELS);
  const entries: Entry[] = [
    { id: 'reprendre', title: 'Reprendre', subtitle: 'Là où vous en étiez', target: { kind: 'resume' } },
    ...channels.map(
      ({ id, name }): Entry => ({
        id: `chaine:${id}`,
        title: name,
        subtitle: 'En direct',
        target: { kind: 'channel', query: id },
      }),
    ),
    { id: 'direct', title: 'Direct', target: { kind: 'live' } },
    { id: 'envies', title: 'Mes envies', target: { kind: 'envies' } },
    { id: 'actus', title: 'Actus', target: { kind: 'actus' } },
  ];
  // Cuts from the end. The clamp matters below zero, where `slice(0, -1)` would drop one entry
  // instead of all.
  return entries
    .slice(0, clamp(input.max, 0, MAX_QUICK_ACTIONS))
    .map(({ target, ...entry }) => ({ ...entry, params: { href: routeForTarget(target) } }));
}
