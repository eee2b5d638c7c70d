import { categoryLabel } from '@/core/catalogue';
import type { PassageItem } from '@/core/store';

const MAX_PLOT_CHARS = 600;

/** What the model reads of an item. Any change of wording causes the whole library to be embedded again. */
export function passageText({ kind, title, year, genres, plot, category }: PassageItem): string {
  if (kind === 'channel') return category ? `${title}. Chaîne de ${categoryLabel(category)}.` : title;
  const head = year ? `${title} (${year})` : title;
  const genreLine = genres.length > 0 ? `Genres : ${genres.join(', ')}.` : '';
  const summary = (plot ?? '').trim().slice(0, MAX_PLOT_CHARS).trim();
  const body = [genreLine, summary].filter(Boolean).join(' ');
  return body ? `${head}${year ? '.' : ''} ${body}`.trim() : head;
}
