import { trimCharacters } from '@/core/base';
import { LIVE_MARK, type Listing } from '@/core/store';
import { findCompetition } from './competitions';
import { parseMatchup } from './parse-matchup';
import { readCategory } from './sport-clues';

/** What guides add to the titles of what is live or new. */
const MARKS = [LIVE_MARK, 'ᴺᵉʷ'];

/**
 * Where a channel's guide marks what is live, a match without a mark is an old one. On other channels, nothing tells it
 * from the next match of the same teams.
 */
export function isRerun(
  { channelId, title, category }: Listing,
  channelsWithMarks: ReadonlySet<string>,
): boolean {
  if (!channelsWithMarks.has(channelId) || MARKS.some((mark) => title.includes(mark))) return false;
  return (
    parseMatchup(title, category) !== null || readCategory(title).isSport || findCompetition(title) !== null
  );
}

/** Also without the sign that a mark leaves behind: "Quotidien - ᴺᵉʷ" is "Quotidien". */
export function withoutMarks(title: string): string {
  const plain = MARKS.reduce((rest, mark) => rest.replaceAll(mark, ' '), title);
  return plain === title ? title : trimCharacters(plain, ' -–—:,|');
}
