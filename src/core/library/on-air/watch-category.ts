import type { CategoryId } from '@/core/base';
import { categoryLabel, frenchMainCategory } from '@/core/catalogue';

const TELLS_NO_TASTE: readonly CategoryId[] = ['generalistes', 'autres', 'adultes'];

/** The taste label under which a viewing is logged and a programme is ranked. */
export function watchCategory(programCategory: string | null, channelCategory: CategoryId): string | null {
  const label = frenchMainCategory(programCategory)?.split(',')[0]?.trim();
  if (label) return label;
  return TELLS_NO_TASTE.includes(channelCategory) ? null : categoryLabel(channelCategory);
}
