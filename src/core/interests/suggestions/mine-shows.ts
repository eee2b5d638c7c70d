/*
 * Finds shows worth suggesting by counting broadcasts in the guide. Airings are first gathered
 * under the folded name of their show, leaving out matches, generic titles and adult words. Each
 * show then gets its number of distinct time slots and its most frequent channel, and the list is
 * sorted by that count, then by name.
 */
import {
  compareSortables,
  type FrenchSortable,
  fold,
  forEachSliced,
  frenchSortable,
  MINUTE_MS,
  noYield,
  sortSliced,
  type TimeSlicer,
} from '@/core/base';
import { mostCommon } from '@/core/catalogue';
import { parseMatchup } from '@/core/clubs';
import { MAX_LABEL_CHARS } from '@/core/interests/interest-list';
import { holdsAdultWord, padded } from '@/core/interests/rules/terms';
import { showNameOf } from '@/core/interests/scan/show-name';

const MIN_NAME_CHARS = 4;
/**
 * Starts are rounded to the nearest 20 minutes, so 20:55 and 21:05 both fall in the slot of 21:00,
 * while 21:11 falls in the next.
 */
const SLOT_MS = 20 * MINUTE_MS;

const LETTER = /\p{L}/u;
const GENERIC_WORDS = [
  'journal|jt|meteo|flash|infos?',
  'programme|programmes de la nuit|publicites?|tele ?achat',
  'films?|series?|documentaire|magazine|emission',
  'clips?|musique|sport|bonne nuit|maitre|fin|debut',
];
/**
 * Tested on folded names, hence no accents. The word must end there: "fin" rules out "Fin de
 * soirée" but not "Finale".
 */
const GENERIC_START = new RegExp(`^(?:(?:le|la|les) )?(?:${GENERIC_WORDS.join('|')})\\b`);

export type GuideAiring = {
  title: string;
  channelId: string;
  channelName: string;
  start: number;
  category: string | null;
};

export type MinedShow = {
  name: string;
  /** One broadcast counts once, on however many channels. */
  count: number;
  /** The channel that airs it most. */
  channelName: string;
};

/** The shows of the guide that someone could want to follow, the most aired first. */
export async function mineShows(
  airings: readonly GuideAiring[],
  slicer: TimeSlicer = noYield,
): Promise<MinedShow[]> {
  const shows = new Map<string, { name: string; slots: Set<number>; channelNames: string[] }>();
  await forEachSliced(airings, slicer, ({ title, category, start, channelName }) => {
    const name = showNameOf(title);
    const folded = fold(name);
    if (!isFollowable(name, folded) || parseMatchup(title, category)) return;
    // The first spelling met becomes the name shown, and later ones that fold alike are counted
    // with it.
    const show = shows.get(folded) ?? { name, slots: new Set(), channelNames: [] };
    show.slots.add(Math.round(start / SLOT_MS));
    // One entry for each airing, not for each slot, so the channel is chosen by its number of
    // airings.
    show.channelNames.push(channelName);
    shows.set(folded, show);
  });

  const mined: { show: MinedShow; sortable: FrenchSortable }[] = [];
  await forEachSliced(shows.values(), slicer, ({ name, slots, channelNames }) => {
    const show = { name, count: slots.size, channelName: mostCommon(channelNames) ?? '' };
    // Prepared once for each show, because sorting compares the same name many times.
    mined.push({ show, sortable: frenchSortable(name) });
  });
  const sorted = await sortSliced(
    mined,
    slicer,
    (a, b) => b.show.count - a.show.count || compareSortables(a.sortable, b.sortable),
  );
  return sorted.map(({ show }) => show);
}

/**
 * Length and letters are checked on the name as shown, the word lists on its folded form.
 */
function isFollowable(name: string, folded: string): boolean {
  return (
    name.length >= MIN_NAME_CHARS &&
    name.length <= MAX_LABEL_CHARS &&
    LETTER.test(name) &&
    !GENERIC_START.test(folded) &&
    !holdsAdultWord(padded(folded))
  );
}
