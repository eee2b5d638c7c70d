/*
 * Recognizes sports competitions in free text. Each row pairs a competition with a whole-word
 * pattern, and the lookups fold the text and return the first row that fits, so the order of the
 * rows settles a text that names several. The patterns carry exclusions for leagues elsewhere that
 * share a name. Aliases serve a second purpose: they match only when they are the entire text,
 * which allows short or ambiguous words that would mislead within a sentence.
 */
import { fold, type Sport, wholeWords } from '@/core/base';

export type Competition = { label: string; sport: Sport | null; aliases: readonly string[] };

type CompetitionRow = { competition: Competition; pattern: RegExp };

/**
 * Written as beginnings of words, so that "tunisi" covers both "tunisie" and "tunisienne".
 */
const NOT_AFRICAN = notOf(
  'tunisi|alger|maroc|senegal|ivoir|cote d ivoire|cameroun|mali|congo|gabon|guinee|burkina|togo|benin',
);

/** The first row that matches wins. */
const ROWS: readonly CompetitionRow[] = [
  row('Ligue 1', 'football', ['ligue 1', 'ligue 1 uber eats'], [`ligue 1${NOT_AFRICAN}`]),
  row('Ligue 2', 'football', ['ligue 2'], [`ligue 2${NOT_AFRICAN}`]),
  row(
    'Ligue des champions',
    'football',
    ['ligue des champions', 'uefa champions league', 'champions league', 'c1'],
    [
      `(?<!(?:caf|afc|concacaf) )ligue des champions${notOf('(?:la |l )?(?:caf|afc|concacaf|confederation)|afri|asi')}`,
      '(?<!(?:caf|afc|concacaf) )champions league',
      '(?<!citroen )c1',
    ],
  ),
  row('Ligue Europa', 'football', ['ligue europa', 'europa league', 'uefa europa league']),
  row(
    'Ligue Conférence',
    'football',
    ['ligue conference', 'conference league'],
    ['ligue (?:de la )?conference', 'conference league'],
  ),
  row('Ligue des nations', 'football', ['ligue des nations', 'nations league']),
  row(
    'Premier League',
    'football',
    ['premier league', 'championnat d angleterre'],
    [
      `(?<!(?:scottish|egyptian|saudi|flechettes) )premier league${notOf('egypt|russ|ukrain|darts|flechettes')}`,
    ],
  ),
  row(
    'Liga',
    'football',
    ['liga', 'la liga', 'laliga', 'primera division', 'championnat d espagne'],
    [`liga${notOf('portug|mx|endesa')}`, 'laliga', 'primera division'],
  ),
  row('Serie A', 'football', ['serie a', 'championnat d italie'], [`serie a${notOf('bresil')}`]),
  row(
    'Bundesliga',
    'football',
    ['bundesliga', 'championnat d allemagne'],
    [`(?<!\\b2 )bundesliga${notOf('2\\b|autrich')}`],
  ),
  row('Coupe de France', 'football', ['coupe de france']),
  row('Coupe du monde', null, ['coupe du monde', 'world cup', 'mondial'], ['coupe du monde', 'world cup']),
  row('Copa del Rey', 'football', ['copa del rey']),
  row('FA Cup', 'football', ['fa cup']),
  row('Top 14', 'rugby', ['top 14']),
  row('Pro D2', 'rugby', ['pro d2']),
  row('Champions Cup', 'rugby', ['champions cup'], ['(?<!concacaf )champions cup']),
  row('Tournoi des 6 Nations', 'rugby', ['6 nations', 'six nations', 'tournoi des 6 nations']),
  row('NBA', 'basket', ['nba']),
  row('Roland-Garros', 'tennis', ['roland garros']),
];

export function listCompetitions(): Competition[] {
  // The array is new, but the competitions in it are the shared objects of ROWS, so callers
  // mustn't change them.
  return ROWS.map(({ competition }) => competition);
}

/** The competition that the text mentions, or else the one whose alias is the whole text. */
export function findCompetition(text: string): Competition | null {
  // "mondial" shows the two steps: it is an alias but not in the pattern, so alone it gives "Coupe
  // du monde", while a longer sentence with that word doesn't. "liga portugal" fails both: the
  // pattern excludes it, and the alias "liga" isn't the whole text.
  const folded = fold(text);
  return (
    mentionedCompetition(folded) ??
    ROWS.find(({ competition }) => competition.aliases.includes(folded))?.competition ??
    null
  );
}

/** The competition that the text begins with. */
export function leadingCompetition(text: string): Competition | null {
  const folded = fold(text);
  // Position 0 is required of each row in turn, so "Ligue 2 avant Ligue 1" gives Ligue 2 here,
  // whereas a mere mention gives Ligue 1, whose row comes earlier.
  return ROWS.find(({ pattern }) => folded.search(pattern) === 0)?.competition ?? null;
}

/**
 * Takes text that has already been through `fold`, because the patterns are written without
 * capitals or accents.
 */
export function mentionedCompetition(folded: string): Competition | null {
  return ROWS.find(({ pattern }) => pattern.test(folded))?.competition ?? null;
}

/** Other sports borrow the names of football's competitions: handball has its own "Ligue des champions". */
export function isPlayedIn(competition: string, sport: Sport | null): boolean {
  // False only when another sport is given and the name resolves to a football competition. "Coupe
  // du monde" has a null sport and so passes for any sport, as does a name that no row knows.
  return !sport || sport === 'football' || findCompetition(competition)?.sport !== 'football';
}

/** `mentions` is given where an alias is too common to count within a longer text. */
function row(label: string, sport: Sport | null, aliases: string[], mentions = aliases): CompetitionRow {
  // By default the aliases also form the pattern. With `mentions` given, the pattern comes from
  // those alone, and an alias such as "championnat d italie" counts only as the whole text.
  return { competition: { label, sport, aliases }, pattern: wholeWords(...mentions) };
}

/** Other leagues bear these names too: whoever follows "Ligue 1" doesn't mean "Ligue 1 d’Algérie". */
function notOf(owners: string): string {
  // A lookahead that consumes nothing: after "ligue 1", the rest " d algerie" matches the optional
  // "d " and then "alger", so the name is refused. There is no boundary after the owners, which is
  // why beginnings of words are enough.
  return `(?! (?:du |de |d )?(?:${owners}))`;
}
