/*
 * Hands the link's `q` to the search screen as a prop.
 */
import { Search } from '@/features/search';
import { useLinkParams } from '@/state';

export default function SearchRoute() {
  return <Search {...useLinkParams('q')} />;
}
