/*
 * Turns a zap event into its lines: the programme leads with the channel under it, or the
 * channel's name moves up when no programme is known.
 */
import type { ZapPreviewEvent } from '@/state';
import { hhmm } from '@/ui';

type PreviewLines = {
  title: string;
  channel: string | null;
  following: string | null;
  skipped: string | null;
};

export function previewLines({
  name,
  now,
  next,
  skipped,
}: Pick<ZapPreviewEvent, 'name' | 'now' | 'next' | 'skipped'>): PreviewLines {
  // Used only above 0.
  const failing = skipped > 1 ? 'chaînes en panne sautées' : 'chaîne en panne sautée';
  return {
    title: now?.title ?? name,
    channel: now ? name : null,
    following: next && `Ensuite · ${hhmm(next.start)} ${next.title}`,
    skipped: skipped > 0 ? `${skipped} ${failing}` : null,
  };
}
