/*
 * Words the channel count, languages and sources of the header as one French line, short or full.
 */
import { languagesPhrase } from '@/features/languages';
import { plural } from '@/ui';
import type { LiveHeaderData } from './live-header';

export function liveSubtitle(
  { count, sources, languages }: LiveHeaderData,
  preferred: readonly string[],
  compact: boolean,
): string {
  const channels = plural(count, 'chaîne', 'chaînes');
  // `preferred` counts only when the header's own list is empty.
  const phrase = languagesPhrase(languages.length > 0 ? languages : preferred);
  return compact
    ? `${channels} · ${phrase}`
    : `${channels} en ${phrase} · ${count > 1 ? 'regroupées' : 'regroupée'} depuis ${plural(sources, 'source', 'sources')}`;
}
