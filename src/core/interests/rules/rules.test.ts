/*
 * Checks the path from a typed text to an interest, then from that interest to the score of a
 * programme or a film. Interests are made by `createInterest` and programmes go through
 * `subjectOf`, so the tables and text rules are tested together with the matching. Most
 * expectations are exact sums of a base score and bonuses, so changing a weight in the rules means
 * working out the affected rows again.
 */
import { expect, test } from 'vitest';
import type { InterestKind } from '@/core/store';
import { createInterest, guessKind } from './create-interest';
import { matchFilm } from './match-film';
import { matchInterest, matchInterests } from './match-interest';
import { reasonFor } from './reasons';
import { type SubjectProgramme, subjectOf } from './subject';

/**
 * The creation time is fixed at 0, as no test here depends on it. The label is looked up like
 * typed text, so "psg" gets the label and aliases of its club.
 */
const follow = (kind: InterestKind, label: string) => createInterest({ kind, label }, 0);

// Each row gives the typed text, the expected id, the reason and the adult flag. The id comes from
// the label found in the table, not from the typed text: "marseille" becomes "team:om".
// "Bundesliga 2" must stay a keyword and not turn into the "Bundesliga". "XXX" makes a keyword
// adult, but "adulte" does not, because that word counts only for a genre interest.
test.each([
  ['real madrid', 'team:real-madrid', 'Vous suivez le Real Madrid', false],
  ['marseille', 'team:om', 'Vous suivez l’OM', false],
  ['Liverpool', 'team:liverpool', 'Vous suivez Liverpool', false],
  ['c1', 'competition:ligue-des-champions', 'Vous suivez la Ligue des champions', false],
  ['top 14', 'competition:top-14', 'Vous suivez le Top 14', false],
  ['roland garros', 'competition:roland-garros', 'Vous suivez Roland-Garros', false],
  ['Équipe de France', 'team:equipe-de-france', 'Vous suivez l’Équipe de France', false],
  ['L’équipe du soir', 'keyword:l-equipe-du-soir', 'Votre envie : L’équipe du soir', false],
  ['Bundesliga 2', 'keyword:bundesliga-2', 'Votre envie : Bundesliga 2', false],
  ['humour', 'genre:comedie', 'Votre envie : Comédie', false],
  ['adultes', 'genre:films-+18', 'Votre envie : Films +18', true],
  ['Vie d’adulte', 'keyword:vie-d-adulte', 'Votre envie : Vie d’adulte', false],
  ['Nuit XXX', 'keyword:nuit-xxx', 'Votre envie : Nuit XXX', true],
])('typing "%s" follows %s', (typed, id, reason, adult) => {
  // The kind is guessed here rather than given, so a wrong guess shows up in the id.
  const interest = follow(guessKind(typed), typed);
  expect([interest.id, reasonFor(interest), interest.adult]).toEqual([id, reason, adult]);
});

// "suspense" is an alias of "Thriller", whose label and aliases come first. The requested
// "Thriller" repeats a term already there and "…" leaves nothing to search for, so both vanish.
// "Adulte" stays last and sets the flag, since the interest is a genre and the word is an alias of
// "Films +18".
test('terms are the label, the aliases, then those asked for, which can make the interest adult', () => {
  expect(
    createInterest({ kind: 'genre', label: 'suspense', terms: ['Thriller', '…', 'Adulte'] }, 0),
  ).toMatchObject({
    terms: ['thriller', 'suspense', 'adulte'],
    adult: true,
  });
});

/**
 * Importance 30 + 15 + 5 = 50, which gives 150 to a follower of either team and 120 to one of the
 * competition.
 */
const CLASSIC = { title: 'Ligue 1 : PSG - OM' };
/**
 * Has no title, so each row supplies one and shows in which setting the sentence counts. The
 * expected 30 is the score of a described national team; a matchup read from the description would
 * give at least 60.
 */
const YOUTH = { description: 'L’équipe de France Espoirs affronte le Portugal.' };
/**
 * The sides of a ready-made event. The row that uses it sets the competition to null, so that "Top
 * 14" has to come from the description.
 */
const SIDES = { home: 'Lyon', away: 'Vannes', homeKey: 'rugby:lyon', awayKey: 'vannes' };
/**
 * The title names the sides but no competition, which must then be found in the description. The
 * score remains 70, without the penalty, because the matchup itself stands in the title.
 */
const SIDES_ONLY = { title: 'Lyon / Vannes', category: 'Sport, Rugby' };
/**
 * Importance 30 + 15 + 10, plus 15 for "finale" and 8 for "demi finale", so 78. A team interest
 * gets it whole, 100 + 78 = 178, while a show interest gets the capped 60, hence 150.
 */
const SEMI_FINAL = { title: 'Ligue des champions : PSG - OM', description: 'Demi-finale.' };

// Each row gives the kind, the label, the programme's fields, the score or null, and whether it is
// a main event, false if left out. Lille - PSG scores 100 + 15 + 5 = 120. Spurs - Arsenal scores
// 100 + 15 + 15 + 5 = 135, and its importance of 35 stays below the 40 of a main event. The rows
// with nineteen times "mot " put 76 characters before the word sought, which places it beyond the
// part of the description that is read.
test.each<[InterestKind, string, Partial<SubjectProgramme>, number | null, boolean?]>([
  ['team', 'psg', CLASSIC, 150, true],
  ['team', 'psg', { title: 'Ligue 1 : Lille - PSG' }, 120],
  ['team', 'psg', SEMI_FINAL, 178, true],
  ['team', 'psg', { description: 'Soirée de Ligue 1. Au programme, PSG - OM.' }, 110, true],
  ['team', 'psg', { title: 'La grande soirée', description: 'PSG - OM, le choc.' }, null],
  ['team', 'psg', { title: 'Grande soirée Ligue 1 : PSG - OM' }, 150, true],
  ['team', 'psg', { title: 'Conférence de presse', description: 'PSG - OM.' }, null],
  ['team', 'psg', { title: 'Les secrets du PSG' }, null],
  ['team', 'psg', { title: 'Cyclisme : Paris - Nice', description: 'Paris - Nice, 3e étape.' }, null],
  ['team', 'psg', { title: 'Ligue 1 : Paris FC - Metz' }, null],
  ['team', 'psg', { title: 'Rugby : Paris - Toulouse' }, null],
  ['team', 'psg', { title: 'Handball : Paris - Nantes' }, 100],
  ['team', 'psg', { title: 'Basket : Paris - Monaco' }, null],
  ['team', 'Paris FC', { title: 'Basket : Paris - Monaco' }, null],
  ['team', 'Paris FC', { title: 'Handball : Paris - Nantes' }, null],
  ['team', 'Barcelone', { title: 'Basket : Barça - Monaco' }, 100],
  ['team', 'Tottenham', { title: 'NBA : Spurs - Lakers' }, null],
  ['team', 'Tottenham', { title: 'Premier League : Spurs - Arsenal' }, 135],
  ['team', 'Clermont', { title: 'Ligue 2 : Clermont - Metz' }, 100],
  ['team', 'Bordeaux', { title: 'Ligue 2 : Bordeaux - Metz' }, 100],
  ['team', 'Betis Séville', { title: 'Football : Betis - Metz' }, 100],
  ['team', 'Stade Toulousain', { title: 'Handball : Toulouse - Nantes' }, null],
  ['team', 'Toulouse', { title: 'Handball : Toulouse - Nantes' }, 100],
  ['team', 'MHR', { title: 'Volley : Montpellier - Tours' }, null],
  ['team', 'LOU', { title: 'Basket : Lyon - Monaco' }, null],
  ['team', 'LOU', { title: 'Rugby : Lyon - Pau' }, 100],
  ['team', 'LOU', { title: 'Ligue 1 : Lyon - Metz' }, null],
  ['team', 'FC Trifouillis', { title: 'Coupe de France : Trifouillis - Lille' }, 100],
  ['team', 'Équipe de France', { title: 'Football : France - Allemagne' }, 100],
  ['team', 'Équipe de France', { title: 'Rugby : Six Nations féminin : Irlande - France' }, 100],
  ['team', 'Équipe de France', { title: 'Handball : France (F) / Norvège (F)' }, 100],
  ['team', 'Équipe de France', { title: 'France - Italie', category: 'Basket-ball' }, 100],
  ['team', 'Équipe de France', { title: 'Football : Allemagne - Italie' }, null],
  ['team', 'Équipe de France', { title: 'France - Allemagne, une histoire', category: 'Documentaire' }, null],
  ['team', 'Équipe de France', { title: 'Football : Euro Espoirs', ...YOUTH }, 30],
  ['team', 'Équipe de France', { title: 'Football : Portugal - Italie', ...YOUTH }, null],
  ['team', 'Équipe de France', { title: 'Football : le mag de l’Euro', ...YOUTH }, null],
  ['team', 'Équipe de France', { title: 'Football : 1998', category: 'Documentaire', ...YOUTH }, null],
  ['team', 'Équipe de France', { title: 'Le Journal', ...YOUTH }, null],
  ['team', 'Équipe de France', { title: 'Le journal du foot', ...YOUTH }, null],
  ['team', 'Équipe de France', { title: 'Canal Rugby Club', ...YOUTH }, null],
  [
    'team',
    'Équipe de France',
    { title: 'Biathlon : Coupe du monde', description: 'L’équipe de France est favorite du relais.' },
    null,
  ],
  ['team', 'Équipe de France de rugby', { title: 'Rugby : France - Irlande' }, 100],
  ['team', 'Équipe de France de rugby', { title: 'Football : France - Irlande' }, null],
  ['team', 'XV de France', { title: 'Basket : France - Italie' }, null],
  ['competition', 'Ligue 1', CLASSIC, 120, true],
  ['competition', 'Ligue 1', { title: 'Multiplex Ligue 1' }, 45],
  ['competition', 'Ligue 1', { title: 'Ligue 1 : le résumé' }, null],
  ['competition', 'Ligue 1', { title: 'Ligue 1+ 10' }, null],
  ['competition', 'Ligue 1', { title: 'Ligue 1+ 3 : Lens - Nice' }, 75],
  ['competition', 'Ligue 1', { title: 'Ligue 1+ 3 : multiplex' }, 45],
  ['competition', 'Ligue 1', { title: 'Le mag Ligue 1' }, null],
  ['competition', 'Ligue 1', { title: 'Football : Ligue 1' }, 45],
  ['competition', 'Ligue 1', { title: 'Ligue 1 : le show' }, null],
  ['competition', 'Ligue 1', { title: 'Ligue 1 Stats' }, null],
  ['competition', 'Ligue 1', { title: 'Ligue 1 Recap' }, null],
  ['competition', 'Ligue 1', { title: 'Histoires de Ligue 1' }, null],
  ['competition', 'Ligue 1', { title: 'Stade 2 : spéciale Ligue 1' }, null],
  ['competition', 'Ligue 1', { title: 'Ma super Ligue 1' }, null],
  ['competition', 'Ligue 1', { title: 'Avant-matchs Ligue 1' }, null],
  ['competition', 'Ligue 1', { title: 'Les matchs de Ligue 1' }, null],
  ['competition', 'Ligue 1', { title: 'Les matchs de Ligue 1 : multiplex' }, 45],
  ['competition', 'Premier League', { title: 'Premier League Preview' }, null],
  ['competition', 'Premier League', { title: 'Premier League égyptienne : Zamalek - Al Ahly' }, null],
  ['competition', 'Ligue des champions', { title: 'Ligue des champions de la CAF : Wydad - Al Ahly' }, null],
  ['competition', 'Premier League', { title: 'La Premier League sur CANAL+' }, null],
  ['competition', 'NBA', { title: 'NBA Extra' }, null],
  ['competition', 'Ligue des champions', { title: 'Champions League Weekly' }, null],
  ['competition', 'Ligue des champions', { title: 'Champions League : analyse du match' }, null],
  ['competition', 'Ligue 1', { title: 'Ligue 1 Tunisie : A - B' }, null],
  ['competition', 'Bundesliga', { title: 'Multiplex Bundesliga 2' }, null],
  ['keyword', 'Bundesliga 2', { title: 'Bundesliga 2 : A - B' }, 70],
  ['competition', 'Liga', CLASSIC, null],
  ['competition', 'Top 14', { ...SIDES_ONLY, description: 'Top 14. 19e journée. Au stade de Gerland.' }, 70],
  ['competition', 'Pro D2', { ...SIDES_ONLY, description: 'Pro D2. Relégué du Top 14, Lyon débute.' }, 70],
  [
    'competition',
    'Pro D2',
    { ...SIDES_ONLY, description: 'Rugby : Pro D2. Relégué du Top 14, Lyon débute.' },
    70,
  ],
  ['competition', 'Top 14', { ...SIDES_ONLY, description: 'Promu de Pro D2, Lyon reçoit Pau. Top 14.' }, 70],
  ['competition', 'Top 14', { ...SIDES_ONLY, description: `${'mot '.repeat(19)}Top 14` }, null],
  ['competition', 'Ligue 1', { ...CLASSIC, description: 'Top 14. 19e journée.' }, 120, true],
  [
    'competition',
    'Top 14',
    { event: { ...SIDES, competition: null, sport: 'rugby' }, description: 'Top 14. 19e journée.' },
    70,
  ],
  [
    'competition',
    'Ligue des champions',
    { title: 'PSG / Kiel', category: 'Handball', description: 'Ligue des champions.' },
    null,
  ],
  [
    'competition',
    'Ligue des champions',
    { title: 'Nantes / Kiel', category: 'Sport', description: 'Handball. Ligue des champions.' },
    null,
  ],
  ['competition', 'Ligue des champions', { title: 'Handball : Ligue des champions : Nantes - Kiel' }, null],
  ['competition', 'Ligue des champions', { title: 'Ligue des champions', category: 'Handball' }, null],
  ['competition', 'Coupe du monde', { title: 'Rugby : Coupe du monde' }, 45],
  ['competition', 'Coupe de France', { title: 'Cyclisme : Coupe de France' }, null],
  ['competition', 'Copa del Rey', { title: 'Copa del Rey: Semifinal, vuelta' }, 45],
  ['competition', 'Top 14', { title: 'Multiplex Top 14', category: 'Football, rugby' }, 45],
  ['show', 'Ligue des champions', SEMI_FINAL, 150, true],
  ['show', 'Quotidien', { title: 'Quotidien : première partie' }, 90],
  ['show', 'Quotidien', { description: 'Le quotidien d’une famille.' }, null],
  ['show', 'Quotidien', { description: 'Yann Barthès, de « Quotidien ».' }, 50],
  ['show', 'L’Heure des pros', { description: "Avant L'Heure des pros." }, 50],
  ['show', 'Echappées belles', { description: 'La suite d’Échappées belles.' }, 50],
  ['show', 'Sœur Thérèse', { description: 'La suite de Soeur Thérèse.' }, 50],
  ['show', 'Football', { description: 'Le meilleur du football.' }, 50],
  ['keyword', 'volcan', { title: 'Le Volcan' }, 70],
  ['keyword', 'coeur', { title: 'Au cœur du volcan' }, 70],
  ['keyword', 'volcan', { title: 'Volcans', description: 'Au pied du volcan.' }, 30],
  ['genre', 'Policier', { category: 'Série : polar' }, 50],
  ['genre', 'Policier', { category: 'Série policière' }, 50],
  ['genre', 'Policier', { description: 'Une enquête.' }, 25],
  ['genre', 'Policier', { description: `${'mot '.repeat(19)}enquête` }, null],
  ['genre', 'Policier', { adultChannel: true }, null],
  ['genre', 'Sensuel', { category: 'Adultes' }, 50],
  ['genre', 'Sensuel', { title: 'Nuit XXX' }, 50],
  ['genre', 'Sensuel', { adultChannel: true }, 40],
  ['genre', 'Sensuel', {}, null],
])('%s "%s" against %j scores %s', (kind, label, programme, score, mainEvent = false) => {
  // The defaults come before the spread, so a row replaces only the fields it names. "Soirée" is a
  // neutral title for the rows that test a category, a description or a channel.
  const match = matchInterest(
    follow(kind, label),
    subjectOf({ title: 'Soirée', adultChannel: false, ...programme }),
  );
  // Both sides shrink to null when there is no match. A row could not expect a score of 0, because
  // `score &&` would leave a bare 0 instead of a pair.
  expect(match && [match.score, match.mainEvent]).toEqual(score && [score, mainEvent]);
});

// Many sports have a "Coupe du monde", so the name alone is not enough. The winter sports listed
// must give no match, and football gives 45, the flat score of a competition named in the title
// without a matchup.
test.each([
  ['Ski alpin', null],
  ['Biathlon', null],
  ['Snowboard', null],
  ['Skicross', null],
  ['Combiné nordique', null],
  ['Short-track', null],
  ['Bobsleigh', null],
  ['Luge', null],
  ['Skeleton', null],
  ['Football', 45],
])('to a follower of "Coupe du monde", that of %s scores %s', (sport, score) => {
  const followed = follow('competition', 'Coupe du monde');
  // The sport is told once by the title and once by the category, and both must lead to the same
  // result.
  for (const programme of [
    { title: `${sport} : Coupe du monde` },
    { title: 'Coupe du monde', category: sport },
  ]) {
    const match = matchInterest(followed, subjectOf({ ...programme, adultChannel: false }));
    // No match arrives as null, which `?.` turns into undefined; `?? null` brings back the null
    // written in the rows.
    expect(match?.score ?? null).toBe(score);
  }
});

// The terms replace those made by `follow` and lack "policiere", the word that the category uses
// and the present table lists. The 50 is the score of a genre found in the category.
test('a genre stored with the words of an earlier table finds those of the present one', () => {
  const stored = { ...follow('genre', 'Policier'), terms: ['policier', 'polar', 'crime', 'enquete'] };
  const programme = { title: 'Soirée', category: 'Série policière', adultChannel: false };
  expect(matchInterest(stored, subjectOf(programme))?.score).toBe(50);
});

// The mark follows the name directly in the label but ends the whole title in the programme, so
// searching for the label as a single piece would fail. The 90 is a show's base score, as no match
// adds importance.
test('a show that was followed under a marked title is found without the mark', () => {
  const programme = { title: 'Quotidien, première partie ᴺᵉʷ', adultChannel: false };
  expect(matchInterest(follow('show', 'Quotidien ᴺᵉʷ'), subjectOf(programme))?.score).toBe(90);
});

// The competition is given first but scores 120, so it has to move behind the teams. Both teams
// score 150, and PSG stays ahead of OM only because it was given earlier.
test('the best interest comes first, and equal ones keep their order', () => {
  const interests = [follow('competition', 'Ligue 1'), follow('team', 'PSG'), follow('team', 'OM')];
  const matches = matchInterests(interests, subjectOf({ ...CLASSIC, adultChannel: false }));
  expect(matches.map(({ interestId }) => interestId)).toEqual(['team:psg', 'team:om', 'competition:ligue-1']);
});

// A genre interest looks at the film's genres only, so "Guerre" finds nothing although the plot
// has the word. A keyword does the reverse: "crime" is missed because it stands only among the
// genres. The plot's "quotidien" satisfies the keyword but not the show, whose capital is absent,
// while "Jean Valjean" appears as written. The team "Monaco" finds nothing even though the title
// holds its name.
test.each<[InterestKind, string, number | undefined]>([
  ['genre', 'polar', 50],
  ['genre', 'Guerre', undefined],
  ['show', 'Monaco', 70],
  ['keyword', 'guerre', 30],
  ['keyword', 'crime', undefined],
  ['keyword', 'quotidien', 30],
  ['show', 'Quotidien', undefined],
  ['show', 'Jean Valjean', 30],
  ['team', 'Monaco', undefined],
])('%s "%s" scores %s against a film', (kind, label, score) => {
  // One film serves all the rows, with a different clue in each field, so the score reveals which
  // field matched.
  const film = {
    title: 'Retour à Monaco',
    plot: 'Le quotidien de Jean Valjean après la guerre.',
    genres: ['Crime & Mystère'],
  };
  // Here no match is undefined, not null as in the programme tests, because `?.` is not followed
  // by a fallback and `toBe` tells the two apart.
  expect(matchFilm(follow(kind, label), film)?.score).toBe(score);
});
