/*
 * Picks the two text lines of the mini bar. An item that isn't live shows its own title and
 * subtitle; a live one shows the programme over the channel.
 */
import { shownTitle } from '@/core/playback';

type Playing = {
  live: boolean;
  programme: string | null;
  channel: string | null;
  item: string | null;
  subtitle: string | null;
};

export function miniLines({ live, programme, channel, item, subtitle }: Playing): {
  title: string;
  detail: string;
} {
  if (!live) return { title: shownTitle(item), detail: shownTitle(subtitle) };
  // The channel's name comes first and the item's title stands in for it. A missing programme, or
  // one named like the channel, leaves that name alone on the bar.
  const name = shownTitle(channel, item);
  const title = shownTitle(programme);
  return title && title !== name ? { title, detail: name } : { title: name, detail: '' };
}
