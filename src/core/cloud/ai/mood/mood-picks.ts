/*
 * Settles the final three picks of a mood and the reason shown with each. The AI's picks are
 * mapped back to items, cleaned of unknown numbers, empty reasons and repeats, and come first.
 * Local picks fill the free places, with a reason built from the mood and the item. Without an AI
 * answer, all picks are local.
 */
import { collapseSpaces, fold, uniqueBy } from '@/core/base';
import type { MoodAnswer } from '@/core/cloud/ai/client/answers';
import type { MoodItem } from './mood-items';
import type { Mood } from './moods';
import { selectCandidates, spreadKinds } from './select-candidates';

const MOOD_PICKS = 3;

const LOCAL_LIST = 12;
const PICKS_PER_KIND = 2;
const WHY_CHARS = 140;

export type RankedPick = { entry: MoodItem; why: string; source: 'ai' | 'local' };

type Seeded = { seed: string };

function localPicks(
  mood: Mood,
  items: readonly MoodItem[],
  { seed }: Seeded,
  excluded: ReadonlySet<string> = new Set(),
): RankedPick[] {
  // Exclusion comes after the limit. At most two items are already picked at this point, so a full
  // list of 12 still leaves 10.
  const select = (relax: boolean) =>
    selectCandidates(mood, items, { seed, limit: LOCAL_LIST, relax }).filter(({ key }) => !excluded.has(key));
  const fitting = select(false);
  // Unrelated items are let in only when fewer than three fit, and they go after the fitting ones.
  // The set drops repeats because both selections return the same item objects.
  const list = fitting.length >= MOOD_PICKS ? fitting : [...new Set([...fitting, ...select(true)])];
  return spreadKinds(list, MOOD_PICKS, PICKS_PER_KIND).map((entry) => ({
    entry,
    why: shorten(localReason(mood, entry)),
    source: 'local',
  }));
}

/** The AI's usable picks, topped up with local ones. */
export function mergeAiPicks(
  mood: Mood,
  items: readonly MoodItem[],
  aiPicks: MoodAnswer['picks'] | null,
  keyOf: ReadonlyMap<string, string>,
  options: Seeded,
): RankedPick[] {
  const usable = (aiPicks ?? []).flatMap((pick): RankedPick[] => {
    // A number that was never sent has no key, so it finds no entry and the pick is dropped.
    const entry = items.find(({ key }) => key === keyOf.get(pick.id));
    const why = collapseSpaces(pick.why);
    return entry && why ? [{ entry, why: shorten(why), source: 'ai' }] : [];
  });
  // Keeps one pick for each item, so a repeated number can't take two places.
  const picks = uniqueBy(usable, ({ entry }) => entry.key);
  const picked = new Set(picks.map(({ entry }) => entry.key));
  if (picks.length < MOOD_PICKS) picks.push(...localPicks(mood, items, options, picked));
  // The AI may have given more than three usable picks.
  return picks.slice(0, MOOD_PICKS);
}

function localReason(mood: Mood, { kind, genres, year }: MoodItem): string {
  if (kind === 'channel') return `${mood.reason} : en direct maintenant.`;
  const wanted = mood.genres.map(fold);
  // Compared in folded form, but shown in the item's own spelling.
  const genre = genres.find((own) => wanted.includes(fold(own)));
  const lead = genre ? `${mood.reason} · ${genre}` : 'Très bien noté dans votre catalogue';
  return `${lead}${year ? ` (${year})` : ''}.`;
}

function shorten(why: string): string {
  // The ellipsis counts: 150 characters become 139 and "…", 140 in all.
  return why.length > WHY_CHARS ? `${why.slice(0, WHY_CHARS - 1).trimEnd()}…` : why;
}
