/*
 * Turns the typed text, the stored ids and the shows mined from the guide into a list of interests
 * to offer. Typed text is matched against candidates from the tables and the shows; an empty field
 * takes the presets and a few repeated shows instead. Both paths go through the same inner step,
 * which builds the interest, drops what is stored, locked or already offered, and stops at a
 * maximum. Ranking is settled before that step, so the first candidate with a given id wins.
 */
import { fold, interleave, searchForm } from '@/core/base';
import { listCompetitions, listTeams } from '@/core/clubs';
import { createInterest } from '@/core/interests/rules/create-interest';
import { GENRES } from '@/core/interests/rules/genres';
import type { Interest, InterestKind } from '@/core/store';
import type { MinedShow } from './mine-shows';
import { PRESETS } from './presets';

const DEFAULT_LIMIT = 40;
const MAX_UNASKED_SHOWS = 6;
/**
 * Applies to an empty field alone: typed text also finds a show with a single broadcast.
 */
const MIN_UNASKED_SHOW_COUNT = 2;

export type InterestSuggestion = Pick<Interest, 'id' | 'kind' | 'label' | 'terms' | 'adult'> & {
  source: 'preset' | 'guide';
  hint: string | null;
};

export type SuggestRequest = {
  prefix: string;
  unlocked: boolean;
  /** The ids of every stored interest, hidden ones included. */
  existing: ReadonlySet<string>;
  mined: readonly MinedShow[];
  limit?: number;
};

type SuggestionCandidate = {
  kind: InterestKind;
  label: string;
  /** In the form that searches compare. */
  names: readonly string[];
  show?: MinedShow;
};

/**
 * What the typed text names exactly, then what starts with it. With nothing typed: the presets, then a few
 * shows.
 */
export function suggest({
  prefix,
  unlocked,
  existing,
  mined,
  limit = DEFAULT_LIMIT,
}: SuggestRequest): InterestSuggestion[] {
  // A copy, as ids are added below. The two calls on the empty path share it, so a show cannot
  // repeat a preset that was just taken.
  const takenIds = new Set(existing);
  const take = (offered: readonly SuggestionCandidate[], max: number) => {
    const taken: InterestSuggestion[] = [];
    for (const candidate of offered) {
      // Counts what was accepted, so a skipped candidate does not use up a place.
      if (taken.length >= max) break;
      const suggestion = toSuggestion(candidate);
      if (takenIds.has(suggestion.id) || (suggestion.adult && !unlocked)) continue;
      takenIds.add(suggestion.id);
      taken.push(suggestion);
    }
    return taken;
  };

  const typed = searchForm(prefix);
  if (typed) return take(matching(typed, candidates(mined)), limit);
  // Names stay empty because nothing is matched on this path, and the maximum equals the list's
  // length, so it cuts nothing.
  const presets = take(
    PRESETS.map((preset) => ({ ...preset, names: [] })),
    PRESETS.length,
  );
  const repeated = mined.filter(({ count }) => count >= MIN_UNASKED_SHOW_COUNT);
  // The limit covers both parts together: with a limit of 10, the 19 or more presets of a fresh
  // user leave no room for shows.
  return [...alternateKinds(presets), ...take(repeated.map(showCandidate), MAX_UNASKED_SHOWS)].slice(
    0,
    limit,
  );
}

/** The presets, the other rows of the tables, then the shows. */
function candidates(mined: readonly MinedShow[]): SuggestionCandidate[] {
  const fromTables = [
    ...tableCandidates('competition', listCompetitions()),
    ...tableCandidates('team', listTeams()),
    ...tableCandidates('genre', GENRES),
  ];
  // The sort is stable, and rows that are not presets share one priority, so they keep their table
  // order behind the presets.
  return fromTables.sort((a, b) => priorityOf(a) - priorityOf(b)).concat(mined.map(showCandidate));
}

function tableCandidates(
  kind: InterestKind,
  rows: readonly { label: string; aliases: readonly string[] }[],
): SuggestionCandidate[] {
  // The label is folded here but the aliases go in as they are, so the tables must hold them in
  // the compared form.
  return rows.map(({ label, aliases }) => ({ kind, label, names: [fold(label), ...aliases] }));
}

function showCandidate(show: MinedShow): SuggestionCandidate {
  return { kind: 'show', label: show.name, names: [searchForm(show.name)], show };
}

function priorityOf({ kind, label }: SuggestionCandidate): number {
  const position = PRESETS.findIndex((preset) => preset.kind === kind && preset.label === label);
  // A missing preset gives -1, which would sort first; the list's length puts it after the last
  // preset.
  return position < 0 ? PRESETS.length : position;
}

function matching(typed: string, offered: readonly SuggestionCandidate[]): SuggestionCandidate[] {
  // The leading space ties the match to the start of a word: "munich" finds "bayern munich", but
  // "real" does not find "boreal".
  const laterWord = ` ${typed}`;
  const begun = offered.filter(({ names }) =>
    names.some((name) => name.startsWith(typed) || name.includes(laterWord)),
  );
  const isNamed = ({ names }: SuggestionCandidate) => names.includes(typed);
  // Both halves keep the order they came in, so the ranking of the candidates still holds within
  // each.
  return [...begun.filter(isNamed), ...begun.filter((candidate) => !isNamed(candidate))];
}

function toSuggestion({ show, ...request }: SuggestionCandidate): InterestSuggestion {
  // The id, terms and adult flag come from the same rule that creates an interest, so the id can
  // be compared with the stored ones.
  const { id, kind, label, terms, adult } = createInterest(request, 0);
  return {
    id,
    kind,
    label,
    terms,
    adult,
    source: show ? 'guide' : 'preset',
    hint: show ? hintFor(show) : null,
  };
}

function hintFor({ channelName, count }: MinedShow): string {
  return count > 1 ? `Sur ${channelName} · ${count} diffusions` : `Sur ${channelName}`;
}

/**
 * Sport and genres take turns, each in preset order. Adult genres were dropped before this, so
 * they leave no gaps.
 */
function alternateKinds(presets: readonly InterestSuggestion[]): InterestSuggestion[] {
  return interleave([
    presets.filter(({ kind }) => kind !== 'genre'),
    presets.filter(({ kind }) => kind === 'genre'),
  ]);
}
