/*
 * Guesses the category of a catalogue entry from weighted clues: a known channel, regional and
 * African flags, the words of its group and those of its name. Each clue becomes a signal,
 * `combineCategory` scores the signals by category, and the best category wins unless an adult one
 * is present, which beats the others. The signals are returned with the guess, so a caller can
 * tell what it rests on.
 */
import { type CategoryId, fold } from '@/core/base';
import {
  ACTION_FILM_XXX,
  ADULT_GROUP_MARKER,
  ADULT_NAME_HINT,
  ADULT_NAME_MARKER,
} from '@/core/catalogue/tables/adult-markers';
import { CATEGORIES, CATEGORY_NOTES } from '@/core/catalogue/tables/categories';
import { GROUP_CATEGORY_WORDS, NAME_CATEGORY_WORDS } from '@/core/catalogue/tables/category-words';
import { trimmedList } from '@/core/catalogue/trimmed-list';
import { pickWinner, scoreSignals } from './noisy-or';
import { type WordMatch, WordTable } from './word-table';

export type CategorySignal = Readonly<{
  source: 'known-channel' | 'name' | 'group';
  category: CategoryId;
  weight: number;
  evidence: string;
}>;

export type CategoryGuess = { category: CategoryId; confidence: number; signals: CategorySignal[] };

export type CategoryInput = {
  name: string;
  groupWords: string | null;
  knownCategory: CategoryId | null;
  isRegionalVariant: boolean;
  isAfrican: boolean;
  rawName?: string;
  isFilm?: boolean;
};

/**
 * These combine like probabilities, not points: signals that agree approach 1 without passing it,
 * as 0.9 and 0.4 give 0.94.
 */
const WEIGHTS = { known: 0.9, african: 0.8, group: 0.7, vagueGroup: 0.4, name: 0.5 };
const UNCLASSIFIED_CONFIDENCE = 0.2;

/**
 * The same object goes into many guesses, so it must not be changed.
 */
const REGIONAL_EDITION: CategorySignal = {
  source: 'name',
  category: 'regions',
  weight: WEIGHTS.known,
  evidence: 'édition régionale',
};
const AFRICAN: CategorySignal = {
  source: 'group',
  category: 'afrique',
  weight: WEIGHTS.african,
  evidence: 'Afrique',
};

const GROUP_TABLE = new WordTable(GROUP_CATEGORY_WORDS);
const NAME_TABLE = new WordTable(NAME_CATEGORY_WORDS);
const LABELS = new Map<string, string>(CATEGORIES.map(({ id, label }) => [id, label]));

/** A caller with many entries in one group computes `groupSignal` once and passes it in. */
export function classifyCategory(
  { name, groupWords, knownCategory, isRegionalVariant, isAfrican, rawName, isFilm = false }: CategoryInput,
  groupSignal = groupCategorySignal(groupWords),
): CategoryGuess {
  const signals: CategorySignal[] = [];
  if (knownCategory) {
    signals.push({ source: 'known-channel', category: knownCategory, weight: WEIGHTS.known, evidence: name });
  }
  if (isRegionalVariant) signals.push(REGIONAL_EDITION);
  if (isAfrican) signals.push(AFRICAN);
  if (groupSignal) signals.push(groupSignal);

  // Only a film can have its "xxx" excused; a channel of the same name stays marked.
  const isActionFilm = isFilm && ACTION_FILM_XXX.test(name);
  // A leading "XXX |" is gone from the display name by now.
  const rawMarker = rawName && ADULT_NAME_HINT.test(rawName) && findNameMarker(fold(rawName), isActionFilm);
  // The raw and the display name can both carry a marker, and then both count: "18 +" in each
  // gives 1 - 0.5 × 0.5 = 0.75.
  if (rawMarker) signals.push(nameSignal(rawMarker));

  const folded = fold(name);
  // An adult marker takes the place of the ordinary words, so the display name adds one signal at
  // most.
  const nameMatch = findNameMarker(folded, isActionFilm) ?? NAME_TABLE.first(folded);
  if (nameMatch) signals.push(nameSignal(nameMatch));
  return combineCategory(trimmedList(signals));
}

/**
 * Null means that the group says nothing, and can be passed to `classifyCategory` as it is: the
 * default there runs only for undefined, so the search isn't repeated.
 */
export function groupCategorySignal(groupWords: string | null): CategorySignal | null {
  const folded = fold(groupWords ?? '');
  const match = findAdultMarker(ADULT_GROUP_MARKER, folded) ?? GROUP_TABLE.first(folded);
  if (!match) return null;
  // A vague group loses to a clear word in the name: 0.4 against 0.5.
  const isVague = match.value === 'generalistes' || match.value === 'divertissement';
  const weight = isVague ? WEIGHTS.vagueGroup : WEIGHTS.group;
  return { source: 'group', category: match.value, weight, evidence: match.text };
}

/** Any sign of adult content wins, however strong the others are. */
function combineCategory(signals: CategorySignal[]): CategoryGuess {
  const scores = scoreSignals(signals, (signal) => signal.category);
  const adult = scores.find(({ value }) => value === 'adultes');
  // The adult score is kept whole, with nothing taken off for rivals.
  if (adult) return { category: 'adultes', confidence: adult.score, signals };
  const winner = pickWinner(scores);
  if (!winner) return { category: 'autres', confidence: UNCLASSIFIED_CONFIDENCE, signals };
  return { category: winner.value, confidence: winner.confidence, signals };
}

export function categoryLabel(id: string): string {
  return LABELS.get(id) ?? 'Autres';
}

export function categoryNote(id: string): string | null {
  return CATEGORY_NOTES.get(id) ?? null;
}

function findNameMarker(folded: string, isActionFilm: boolean): WordMatch<CategoryId> | null {
  const marker = findAdultMarker(ADULT_NAME_MARKER, folded);
  return marker?.text === 'xxx' && isActionFilm ? null : marker;
}

function findAdultMarker(marker: RegExp, folded: string): WordMatch<CategoryId> | null {
  // The pattern must capture its marker in group 1, which becomes the evidence, and must not be
  // global, or `exec` would resume from the previous match.
  const text = marker.exec(folded)?.[1];
  return text ? { value: 'adultes', text } : null;
}

function nameSignal({ value, text }: WordMatch<CategoryId>): CategorySignal {
  return { source: 'name', category: value, weight: WEIGHTS.name, evidence: text };
}
