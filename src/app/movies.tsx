/*
 * Hands the link's `q`, `sort` and `genre` to the film catalogue.
 */
import { Movies } from '@/features/catalogue';
import { useLinkParams } from '@/state';

export default function MoviesRoute() {
  return <Movies {...useLinkParams('q', 'sort', 'genre')} />;
}
