/*
 * Guesses the language of a text. A character of a listed script settles it at once; otherwise
 * words, accented letters and letter patterns each add to a tally per language, and the best tally
 * wins if it is high enough and far enough ahead. The tables are turned into lookup maps once,
 * when the module loads, and the patterns are shared by all calls.
 */
import { FUNCTION_WORDS, LETTER_PATTERNS, LETTERS, SCRIPTS } from './text-language-tables';

export type TextLanguageGuess = {
  /** Two letters, or "und". */
  readonly language: string;
  /** The winner's lead over the runner-up, from 0 to 1. */
  readonly confidence: number;
  /** How many clues voted for the winner. */
  readonly evidence: number;
};

type Tally = { language: string; score: number; clues: number };

const WORD_WEIGHT = 1;
const LETTER_WEIGHT = 0.8;
const MAX_PATTERN_MATCHES = 2;
/**
 * Above the letter weight, so one accented letter alone decides nothing, while one word known to a
 * single language does.
 */
const MIN_SCORE = 0.9;
/**
 * A share of the winner's score: 2 against 1.7 is a lead of 0.15 and stays undecided.
 */
const MIN_MARGIN = 0.2;
const SCRIPT_CONFIDENCE = 0.95;
const SCRIPT_EVIDENCE = 3;
const UNDECIDED: TextLanguageGuess = { language: 'und', confidence: 0, evidence: 0 };

const LANGUAGES_BY_WORD = indexLanguages(FUNCTION_WORDS, ' ');
const LANGUAGES_BY_LETTER = indexLanguages(LETTERS, '');
const PATTERNS_BY_LANGUAGE = Object.entries(LETTER_PATTERNS);
// The "es" of "16es de finale" isn't Spanish, nor is the "aller" of a first leg a Turkish plural.
const NO_WORDS = /[^\p{L}'’ ]|e(?<=\de)s?(?!\p{L})|\baller\b/gu;
/**
 * Leaves the part before the apostrophe: "it’s" is looked up as "it".
 */
const ELISION_TAILS = /['’][^ ]*/g;
const BEYOND_ASCII = /[^\0-\x7f]/g;

/** The language of a title or a description: by its script, else by a vote of words, letters and patterns. */
export function detectTextLanguage(text: string): TextLanguageGuess {
  // These patterns have no "g" flag, so testing them leaves no position behind for the next call.
  const script = SCRIPTS.find(([characters]) => characters.test(text));
  if (script) return { language: script[1], confidence: SCRIPT_CONFIDENCE, evidence: SCRIPT_EVIDENCE };

  const [best, second] = countVotes(text).sort((a, b) => b.score - a.score);
  if (!best || best.score < MIN_SCORE) return UNDECIDED;
  // The score is at least the minimum here, so the division is never by zero.
  const margin = (best.score - (second?.score ?? 0)) / best.score;
  if (margin < MIN_MARGIN) return UNDECIDED;
  return { language: best.language, confidence: Math.round(margin * 1000) / 1000, evidence: best.clues };
}

function countVotes(text: string): Tally[] {
  const tallies = new Map<string, Tally>();
  const vote = (languages: readonly string[], weight: number) => {
    for (const language of languages) {
      const tally = tallies.get(language) ?? { language, score: 0, clues: 0 };
      // A clue shared by three languages gives each a third of its weight, yet counts as a full
      // clue for each.
      tally.score += weight / languages.length;
      tally.clues++;
      tallies.set(language, tally);
    }
  };

  const plain = text.toLowerCase().replace(NO_WORDS, ' ');
  for (const word of plain.replace(ELISION_TAILS, '').split(' ')) {
    const languages = LANGUAGES_BY_WORD.get(word);
    if (languages) vote(languages, WORD_WEIGHT);
  }
  // The set counts a letter once however often it occurs, and is empty when there is no match.
  for (const letter of new Set(text.match(BEYOND_ASCII))) {
    // The letter is tried as written first, because the lower case of "İ" is two characters and
    // isn't in the index.
    const languages = LANGUAGES_BY_LETTER.get(letter) ?? LANGUAGES_BY_LETTER.get(letter.toLowerCase());
    if (languages) vote(languages, LETTER_WEIGHT);
  }
  for (const [language, patterns] of PATTERNS_BY_LANGUAGE) {
    for (const [pattern, weight] of patterns) {
      const matches = countMatches(pattern, plain);
      // Two matches raise the score twice but add a single clue.
      if (matches > 0) vote([language], weight * matches);
    }
  }
  return [...tallies.values()];
}

function countMatches(pattern: RegExp, text: string): number {
  let matches = 0;
  // The previous text may have stopped at the match limit and left a position in the middle.
  pattern.lastIndex = 0;
  while (matches < MAX_PATTERN_MATCHES && pattern.test(text)) matches++;
  return matches;
}

/**
 * Turns language → clues into clue → languages, so that each word or letter needs one lookup.
 */
function indexLanguages(table: Record<string, string>, separator: string): Map<string, string[]> {
  const index = new Map<string, string[]>();
  for (const [language, clues] of Object.entries(table)) {
    for (const clue of clues.split(separator)) index.set(clue, [...(index.get(clue) ?? []), language]);
  }
  return index;
}
