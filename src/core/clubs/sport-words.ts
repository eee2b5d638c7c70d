import { type Sport, wholeWords } from '@/core/base';

/** By folded name without spaces; null for sport in general. */
export const SPORT_WORDS: ReadonlyMap<string, Sport | null> = new Map([
  ['football', 'football'],
  ['foot', 'football'],
  ['footballamericain', 'american-football'],
  ['rugby', 'rugby'],
  ['basket', 'basket'],
  ['basketball', 'basket'],
  ['handball', 'handball'],
  ['hand', 'handball'],
  ['tennis', 'tennis'],
  ['volley', 'volley'],
  ['volleyball', 'volley'],
  ['hockey', 'hockey'],
  ['hockeysurglace', 'hockey'],
  ['sport', null],
  ['sports', null],
  ['sportif', null],
  ['sportive', null],
]);

/** By league, for those that can't be followed as competitions: their clubs bear the names of football's. */
export const LEAGUE_SPORTS: readonly { pattern: RegExp; sport: Sport }[] = [
  { pattern: wholeWords('euroligue|euroleague|eurocup|betclic elite|liga endesa'), sport: 'basket' },
  { pattern: wholeWords('starligue'), sport: 'handball' },
];

/** The leagues of several countries, and their second divisions: "Ligue 1 Tunisie", "Bundesliga 2". */
export const FOOTBALL_LEAGUE = wholeWords('ligue [12]|liga|serie a|bundesliga');

/** In a title: a show about a match, not the match. */
export const AROUND_THE_MATCH = wholeWords(
  'resume|resumes|temps forts|replay|rediffusion|avant matchs?|apres match|debrief|magazine|best of|bilan',
  'football club|after foot|total foot|footissime|mi temps|show|stats|histoires',
  'mag|extra|after|plateau|preview|review|recap|weekly|highlights|objectif|analyse du match',
  'conferences? de presse|grande soiree',
  'jour de foot|jour de rugby|soir de foot|canal rugby club|stade 2|ma super ligue 1',
);

/** Races lead from town to town: "Cyclisme : Paris - Nice". */
export const RACE_SPORT = wholeWords(
  'cyclisme|cyclistes?|cycling|uci|velo|vtt|bmx|cyclo cross|tour de france|tour d italie|tour d espagne',
  // "Semifinal, vuelta" is the second leg of a Spanish cup.
  '(?<!\\w )vuelta|la vuelta|vuelta a|giro|etapes?|courses? a pied',
  'athletisme|marathon|triathlon|natation|voile|hippisme|equitation',
  'ski|biathlon|patinage|snowboard|skicross|combine nordique|short track|bobsleigh|luge|skeleton',
  'formule 1|formule e|f1|motogp|motos?|motocross|superbike|auto|automobiles?|sports? mecaniques?|rallye|endurance|karting',
);

/** In a guide category: whatever else it says, it is not live sport. */
export const NON_SPORT_GENRE = wholeWords(
  'magazine|documentaire|film|telefilm|serie|feuilleton|jeunesse|dessin|information|journal|emission',
  'divertissement|musique|theatre|spectacle|cinema|debat|talk',
);

/** In one side of a title: a round, a race or a competition, not a team. */
export const NON_TEAM = wholeWords(
  'ligue|league|championnat|coupe|cup|journee|tournoi|saison|trophee|finale|finales|demi|quart|huitieme',
  'seizieme|grand prix|multiplex|direct|replay|resume|magazine|studio|emission|etape|relais|course',
  'qualification|qualifications|qualif|essais|manche|slalom|descente|sprint|poursuite|epreuve',
  'entrainement|entrainements|conference|paddock|grille|programme|session|groupe|poule|tableau|top 14',
  'pro d2|serie a|bundesliga|nba|nfl|biathlon|cyclisme|athletisme|natation|ski|golf|boxe|mma|ufc',
  'formule 1|f1|motogp|judo|escrime',
);
